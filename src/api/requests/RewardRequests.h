/*
 * Declares builders for the requests about achievements, albums, the pinata and sparks. They are
 * static and keep no state between calls, so whatever a request needs has to come in as an
 * argument. The token is the first of these and the handler is usually optional.
 */
#pragma once
#include "api/RequestInfo.h"

namespace api {

// Achievements, albums, sparks and the pinata.
struct RewardRequests {
  // Page, size and time zone are three ints in a row, so a wrong order would compile unnoticed.
  static Request GetAchievementsInfo(const std::string& token, int page, int size, int timeZone,
                                     AnswerHandler callback = {});
  // Takes the same arguments in the same order as GetAchievementsInfo.
  static Request GetReceivedAchievementsInfo(const std::string& token, int page, int size, int timeZone,
                                             AnswerHandler callback = {});
  // The id is that of one achievement, in contrast to the paged lists above.
  static Request GetAchievementDetails(const std::string& token, int id, AnswerHandler callback = {});
  static Request GetAchievementsNewPrizeInfo(const std::string& token, AnswerHandler callback = {});
  static Request GetAchievementBonus(const std::string& token, int id, AnswerHandler callback = {});
  static Request GetAlbums(const std::string& token, AnswerHandler callback = {});
  static Request GetAlbumsById(const std::string& token, AnswerHandler callback, const std::string& serverId);
  static Request GetPinataData(const std::string& token, AnswerHandler callback = {});
  static Request GetPinataLobbyData(const std::string& token, AnswerHandler callback = {});
  static Request GetPinataDataPage(const std::string& token, AnswerHandler callback = {});
  static Request GetFinishPinata(const std::string& token, AnswerHandler callback = {});
  static Request CheckUnfinish(const std::string& token, AnswerHandler callback = {});
  static Request ResetPinata(const std::string& token, AnswerHandler callback = {});
  static Request RecoveryPinata(const std::string& token, AnswerHandler callback = {});
  static Request GetMainSparksData(const std::string& token, AnswerHandler callback = {});
  static Request GetTopWinerSparksHistoryData(const std::string& token, AnswerHandler callback = {});
  static Request GetMyHistoryData(const std::string& token, AnswerHandler callback = {});
  static Request GetSparksWinPopup(const std::string& token, AnswerHandler callback = {});
  static Request GetSparksRulesConfigurations(const std::string& token, AnswerHandler callback = {});
};

}  // namespace api
