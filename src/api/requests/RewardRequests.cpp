#include "api/requests/RewardRequests.h"

#include "api/requests/Make.h"

namespace api {
namespace {

Json AchievementsPage(int page, int size, const char* type, int timeZone) {
  return Json::Object({{"page", page}, {"size", size}, {"type", type}, {"timeZone", timeZone}});
}

}  // namespace

Request RewardRequests::GetAchievementsInfo(const std::string& token, int page, int size, int timeZone,
                                            AnswerHandler callback) {
  return Make(POST, Key::GetAchievementsInfo, token, callback, AchievementsPage(page, size, "ALL", timeZone));
}

Request RewardRequests::GetReceivedAchievementsInfo(const std::string& token, int page, int size, int timeZone,
                                                    AnswerHandler callback) {
  return Make(POST, Key::GetAchievementsInfo, token, callback, AchievementsPage(page, size, "RECEIVED", timeZone));
}

Request RewardRequests::GetAchievementDetails(const std::string& token, int id, AnswerHandler callback) {
  return MakePart(GET, Key::GetAchievementDetails, {id}, token, callback);
}

Request RewardRequests::GetAchievementsNewPrizeInfo(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetAchievementsNewPrizeInfo, token, callback);
}

Request RewardRequests::GetAchievementBonus(const std::string& token, int id, AnswerHandler callback) {
  return Once(MakePart(GET, Key::GetAchievementBonus, {id}, token, callback));
}

Request RewardRequests::GetAlbums(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetAlbums, token, callback);
}

Request RewardRequests::GetPinataData(const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::OpenPinata, token, callback));
}

Request RewardRequests::GetPinataLobbyData(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::SparkLobbyData, token, callback);
}

Request RewardRequests::GetPinataDataPage(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetPinataPageData, token, callback);
}

Request RewardRequests::GetFinishPinata(const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::FinishPinata, token, callback));
}

Request RewardRequests::CheckUnfinish(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::CheckUnFinishPinata, token, callback);
}

Request RewardRequests::ResetPinata(const std::string& token, AnswerHandler callback) {
  return Once(Make(GET, Key::ResetPinata, token, callback));
}

Request RewardRequests::RecoveryPinata(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::RecoveryPinata, token, callback);
}

Request RewardRequests::GetMainSparksData(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetSparksMainInfo, token, callback);
}

Request RewardRequests::GetTopWinerSparksHistoryData(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetSparksTopWinerHistory, token, callback);
}

Request RewardRequests::GetMyHistoryData(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetSparksMyHistory, token, callback);
}

Request RewardRequests::GetSparksWinPopup(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetSparksWinPopup, token, callback);
}

Request RewardRequests::GetSparksRulesConfigurations(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetSparksConfiguration, token, callback);
}

Request RewardRequests::GetAlbumsById(const std::string& token, AnswerHandler callback, const std::string& serverId) {
  Request request = Make(GET, Key::GetAlbumsById, {serverId}, token, callback);
  request->serverId = serverId;
  return request;
}

}  // namespace api
