#include "api/requests/RewardRequests.h"

#include "core/names/RequestKey.h"

namespace api {
namespace {

Json AchievementsPage(int page, int size, const char* type, int timeZone) {
  return Json::Object({{"page", page}, {"size", size}, {"type", type}, {"timeZone", timeZone}});
}

}  // namespace

Request RewardRequests::GetAchievementsInfo(int page, int size, int timeZone) {
  return Make(POST, Key::GetAchievementsInfo, AchievementsPage(page, size, "ALL", timeZone));
}

Request RewardRequests::GetReceivedAchievementsInfo(int page, int size, int timeZone) {
  return Make(POST, Key::GetAchievementsInfo, AchievementsPage(page, size, "RECEIVED", timeZone));
}

Request RewardRequests::GetAlbumsById(const std::string& serverId) {
  Request request = Make(GET, Key::GetAlbumsById, {serverId});
  request->serverId = serverId;
  return request;
}

}  // namespace api
