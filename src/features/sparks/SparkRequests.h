#pragma once
#include "api/requests/Make.h"
#include "features/sparks/Sparks.h"

namespace features::sparks {

// Sparks and the pinata.
struct SparkRequests {
  static constexpr Route raffle{"GetSparksMainInfo", "/api/v2/spark/raffle/next", nowhere};

  static Request GetPinataData() { return Once(Make(POST, {"OpenPinata", "/api/v2/pinata/open"})); }
  static Request GetPinataLobbyData() { return Make(GET, {"SparkLobbyData", "/api/v2/spark/raffle/start-time"}); }
  static Request GetPinataDataPage() { return Make(GET, {"GetPinataPageData", "/api/v2/pinata/status"}); }
  static Request GetFinishPinata() { return Once(Make(POST, {"FinishPinata", "/api/v2/pinata/finish"})); }
  static Request CheckUnfinish() { return Make(POST, {"CheckUnFinishPinata", "/api/v2/pinata/checkUnfinishedPlay"}); }
  static Request ResetPinata() { return Once(Make(GET, {"ResetPinata", "/api/v2/pinata/reset"})); }
  static Request RecoveryPinata() { return Make(GET, {"RecoveryPinata", "/api/v2/pinata/recover"}); }
  static Request GetMainSparksData() { return Make(GET, raffle); }
  static Request GetTopWinnerSparksHistoryData() {
    return Make(GET, {"GetSparksTopWinerHistory", "/api/v2/spark/raffle/latest/winners", nowhere});
  }
  static Request GetMyHistoryData() {
    return Make(GET, {"GetSparksMyHistory", "/api/v2/spark/raffle/history", nowhere});
  }
  static Request GetSparksWinPopup() {
    return Make(GET, {"GetSparksWinPopup", "/api/v2/spark/raffle/summary", nowhere});
  }
  static Request GetSparksRulesConfigurations() {
    return Make(GET, {"GetSparksConfiguration", "/api/v2/spark/configuration", nowhere});
  }
};

}  // namespace features::sparks
