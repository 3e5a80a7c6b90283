/*
 * Declares the builders for jackpot requests and the request type that the collected jackpots use.
 * Each builder takes the player's token first and an optional handler last, and returns a request
 * without sending it. The derived type travels as an ordinary Request, so code that wants its
 * extra field has to cast down to it.
 */
#pragma once
#include "api/RequestInfo.h"

namespace api {

// Remembers which of the collected jackpots it asked about.
struct CollectableJackpotRequestInfo : RequestInfo {
  using RequestInfo::RequestInfo;
  // The chances requests fill this in after construction. It stays 0 in progress, history and
  // current-jackpot requests, so 0 does not name a jackpot.
  int jackpotId = 0;
};

// The jackpot lottery and the jackpots that are collected in games.
struct JackpotRequests {
  static Request GetJackpotStatus(const std::string& token, AnswerHandler callback = {});
  static Request GetJackpotProgress(const std::string& token, AnswerHandler callback = {});
  static Request GetJackpotTour(const std::string& token, AnswerHandler callback = {});
  static Request GetTourRuffle(const std::string& token, AnswerHandler callback = {});
  static Request GetJackpotTotalCodes(const std::string& token, AnswerHandler callback = {});
  static Request GetJackpotWinners(const std::string& token, AnswerHandler callback = {});
  static Request MarkJackpotPrizeViewed(const std::string& token, int tourId, AnswerHandler callback = {});
  // Limit comes before offset. Both are ints, so swapped arguments would still compile.
  static Request GetJackpotCodesStatus(const std::string& token, int limit, int offset, AnswerHandler callback = {});

  // The jackpots that are collected in games. An empty game type asks for all games.
  static Request GetCollectableJackpotChances(const std::string& token, int jackpotId, int size, int firstIndex,
                                              const std::string& filter, const std::string& gameType,
                                              AnswerHandler callback = {});
  static Request GetCollectableJackpotAllChances(const std::string& token, int jackpotId, const std::string& gameType,
                                                 AnswerHandler callback = {});
  // The jackpot id becomes a path step here, and the game type a query parameter.
  static Request GetCollectableJackpotProgress(const std::string& token, int jackpotId, const std::string& gameType,
                                               AnswerHandler callback = {});
  // Takes a game server's id in place of a jackpot id.
  static Request GetCollectableJackpotsHistory(const std::string& token, const std::string& gameServerId,
                                               AnswerHandler callback = {});
  static Request GetCurrentActiveCollectableJackpot(const std::string& token, const std::string& gameServerId,
                                                    AnswerHandler callback = {});
};

}  // namespace api
