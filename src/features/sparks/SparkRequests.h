#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/sparks/Sparks.h"

namespace features::sparks {

// Sparks and the pinata.
struct SparkRequests : Builders {
  static Request GetPinataData() { return Once(Make(POST, Key::OpenPinata)); }
  static Request GetPinataLobbyData() { return Make(GET, Key::SparkLobbyData); }
  static Request GetPinataDataPage() { return Make(GET, Key::GetPinataPageData); }
  static Request GetFinishPinata() { return Once(Make(POST, Key::FinishPinata)); }
  static Request CheckUnfinish() { return Make(POST, Key::CheckUnFinishPinata); }
  static Request ResetPinata() { return Once(Make(GET, Key::ResetPinata)); }
  static Request RecoveryPinata() { return Make(GET, Key::RecoveryPinata); }
  static Request GetMainSparksData() { return Make(GET, Key::GetSparksMainInfo); }
  static Request GetTopWinerSparksHistoryData() { return Make(GET, Key::GetSparksTopWinerHistory); }
  static Request GetMyHistoryData() { return Make(GET, Key::GetSparksMyHistory); }
  static Request GetSparksWinPopup() { return Make(GET, Key::GetSparksWinPopup); }
  static Request GetSparksRulesConfigurations() { return Make(GET, Key::GetSparksConfiguration); }
};

}  // namespace features::sparks
