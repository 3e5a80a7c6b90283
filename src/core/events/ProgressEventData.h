#pragma once
#include "core/EventBusController.h"
#include "engine/data/Field.h"

namespace core {

// Values that are measured while somebody plays; an offer can wait for one to reach a limit. Idle times are seconds.
NAMED_ENUM(ProgressTypeEvent, None = 0, WheelOfFortunePercents = 1, ReferralCount = 2, LastWinFromExitGame = 3,
           IdleSlot = 4, IdleGame = 5, WinCountGame = 6, WinCountSlot = 7, LoseCountSlot = 8,
           BetCount30LosePercents = 1000)
NAMED_ENUM(ProgressMatchType, GreatEqually = 0, GreatNotEqually = 1, Equally = 2, LessNotEqually = 3, LessEqually = 4)

// A measured value, or the limit that an offer waits for.
struct ProgressEventData {
  double Progress = field("Progress");
  ProgressTypeEvent Type = field("Type", ProgressTypeEvent::None);
  ProgressMatchType MatchType = field("MatchType", ProgressMatchType::GreatEqually);
};

}  // namespace core
