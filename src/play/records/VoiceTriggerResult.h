#pragma once
#include <functional>
#include <string>

#include "engine/base/Enum.h"

namespace play {

// The commands that the player can speak.
NAMED_ENUM(VoiceAction, None = 0, StartGame = 1, StopGame = 2, GoBack = 3, IncreaseBet = 4, DecreaseBet = 5, SetBet = 6,
           AutoSpin = 7, MaxBet = 8, OpenGameWithName = 9, DisableVoiceControl = 10, StopAutoSpins = 11,
           ShowTutorial = 12, ClosePopup = 13, ConfirmExit = 14, CancelExit = 15, ToggleTheme = 16,
           ContinueFsPopup = 17, CollectFsPopup = 18, CollectRecoveryPopup = 19)
NAMED_ENUM(ResultType, Success = 0, Error = 1)

// The result of a command. It was successful if there is no message.
struct VoiceTriggerResult {
  VoiceAction Action = VoiceAction::None;
  std::string ErrorMessage, RejectReason;
  ResultType Type = ErrorMessage.empty() ? ResultType::Success : ResultType::Error;
};
using VoiceCallback = std::function<void(const VoiceTriggerResult&)>;

}  // namespace play
