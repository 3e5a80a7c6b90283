#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/achievements/Achievements.h"

namespace features::achievements {

// What a player has reached.
struct AchievementRequests : Builders {
  static Request GetAchievementsInfo(int page, int size, int timeZone);
  static Request GetReceivedAchievementsInfo(int page, int size, int timeZone);
  static Request GetAchievementDetails(int id) { return MakePart(GET, Key::GetAchievementDetails, {id}); }
  static Request GetAchievementsNewPrizeInfo() { return Make(GET, Key::GetAchievementsNewPrizeInfo); }
  static Request GetAchievementBonus(int id) { return Once(MakePart(GET, Key::GetAchievementBonus, {id})); }
};

}  // namespace features::achievements
