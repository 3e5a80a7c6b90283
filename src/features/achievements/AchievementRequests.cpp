#include "features/achievements/AchievementRequests.h"

namespace features::achievements {
namespace {

Json AchievementsPage(int page, int size, const char* type, int timeZone) {
  return Json::Object({{"page", page}, {"size", size}, {"type", type}, {"timeZone", timeZone}});
}

}  // namespace

Request AchievementRequests::GetAchievementsInfo(int page, int size, int timeZone) {
  return Make(POST, AchievementsModel::pageRoute, AchievementsPage(page, size, "ALL", timeZone));
}

Request AchievementRequests::GetReceivedAchievementsInfo(int page, int size, int timeZone) {
  return Make(POST, AchievementsModel::pageRoute, AchievementsPage(page, size, "RECEIVED", timeZone));
}

}  // namespace features::achievements
