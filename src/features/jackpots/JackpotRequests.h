/*
 * Offers the requests of both kinds of jackpot without keeping any state. Those without parameters
 * are made right here, partly from routes that JackpotModel owns, so that the model and these
 * requests agree on one address.
 */
#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/jackpots/Jackpots.h"
#include "models/JackpotModel.h"

namespace features::jackpots {

// The jackpot lottery and the jackpots that are collected in games.
struct JackpotRequests {
  static Request GetJackpotStatus() { return Make(GET, JackpotModel::statusRoute); }
  static Request GetJackpotProgress() { return Make(GET, JackpotModel::progressRoute); }
  static Request GetJackpotTour() { return Make(GET, JackpotModel::drawRoute); }
  static Request GetTourRuffle() { return Make(GET, JackpotModel::drawRoute); }
  static Request GetJackpotTotalCodes() { return Make(GET, {"JackpotCodesTotal", "/api/v3/jackpot/codes-total"}); }
  static Request GetJackpotWinners() { return Make(GET, {"JackpotWinners", "/api/v3/jackpot/winners"}); }
  static Request MarkJackpotPrizeViewed(int tourId) {
    // The tour's id takes the place of {0} in the address.
    return Make(GET, {"JackpotPrizeView", "/api/v3/jackpot/tour-prize-view/{0}"}, {tourId});
  }
  static Request GetJackpotCodesStatus(int limit, int offset);
  // The jackpots that are collected in games. An empty game type asks for all games.
  static Request GetCollectableJackpotChances(int jackpotId, int size, int firstIndex, const std::string& filter,
                                              const std::string& gameType);
  // Unlike the paged request above, this takes neither size nor filter, because both are fixed
  // inside.
  static Request GetCollectableJackpotAllChances(int jackpotId, const std::string& gameType);
  // The jackpot's id goes into the path and the game type into the query.
  static Request GetCollectableJackpotProgress(int jackpotId, const std::string& gameType);
  // This and the next request are keyed by the game's server id, not by a jackpot id; mixing them
  // up would ask about something else.
  static Request GetCollectableJackpotsHistory(const std::string& gameServerId);
  static Request GetCurrentActiveCollectableJackpot(const std::string& gameServerId);
};

}  // namespace features::jackpots
