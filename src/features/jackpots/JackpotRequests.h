#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/jackpots/Jackpots.h"

namespace features::jackpots {

// Remembers which of the collected jackpots it asked about.
struct CollectableJackpotRequestInfo : RequestInfo {
  using RequestInfo::RequestInfo;
  int jackpotId = 0;
};

// The jackpot lottery and the jackpots that are collected in games.
struct JackpotRequests : Builders {
  static Request GetJackpotStatus() { return Make(GET, Key::JackpotStatus); }
  static Request GetJackpotProgress() { return Make(GET, Key::JackpotProgress); }
  static Request GetJackpotTour() { return Make(GET, Key::JackpotTourRaffle); }
  static Request GetTourRuffle() { return Make(GET, Key::JackpotTourRaffle); }
  static Request GetJackpotTotalCodes() { return Make(GET, Key::JackpotCodesTotal); }
  static Request GetJackpotWinners() { return Make(GET, Key::JackpotWinners); }
  static Request MarkJackpotPrizeViewed(int tourId) { return MakePart(GET, Key::JackpotPrizeView, {tourId}); }
  static Request GetJackpotCodesStatus(int limit, int offset);
  // The jackpots that are collected in games. An empty game type asks for all games.
  static Request GetCollectableJackpotChances(int jackpotId, int size, int firstIndex, const std::string& filter,
                                              const std::string& gameType);
  static Request GetCollectableJackpotAllChances(int jackpotId, const std::string& gameType);
  static Request GetCollectableJackpotProgress(int jackpotId, const std::string& gameType);
  static Request GetCollectableJackpotsHistory(const std::string& gameServerId);
  static Request GetCurrentActiveCollectableJackpot(const std::string& gameServerId);
};

}  // namespace features::jackpots
