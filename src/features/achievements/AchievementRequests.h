#pragma once
#include "api/requests/Make.h"
#include "features/achievements/Achievements.h"
#include "models/AchievementsModel.h"

namespace features::achievements {

// What a player has reached.
struct AchievementRequests {
  static Request GetAchievementsInfo(int page, int size, int timeZone);
  static Request GetReceivedAchievementsInfo(int page, int size, int timeZone);
  static Request GetAchievementDetails(int id) {
    return Make(GET, {"GetAchievementDetails", "/api/v1/achievements/{0}"}, {id});
  }
  static Request GetAchievementsNewPrizeInfo() { return Make(GET, AchievementsModel::prizeRoute); }
  static Request GetAchievementBonus(int id) {
    return Once(Make(GET, {"GetAchievementBonus", "/api/v1/achievements/getPrize/{0}"}, {id}));
  }
};

}  // namespace features::achievements
