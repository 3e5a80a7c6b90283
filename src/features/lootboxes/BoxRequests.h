#pragma once
#include "api/requests/Make.h"
#include "engine/base/Decimal.h"
#include "features/lootboxes/LootBoxes.h"

namespace features::lootboxes {

// Surprise boxes.
struct BoxRequests {
  static constexpr Route box{"GetMysteryBox", "/api/v2/mysteryBox/play"};
  static constexpr Route superBox{"GetSuperMysteryBox", "/api/v2/superMysteryBox/play"};

  static Request CheckUnfinishedBox() {
    return Make(POST, {"CheckUnfinishedMysteryBox", "/api/v2/mysteryBox/checkUnfinishedPlay"});
  }
  static Request CheckUnfinishedSuperBox() {
    return Make(POST, {"CheckUnfinishedSuperMysteryBox", "/api/v2/superMysteryBox/checkUnfinishedPlay"});
  }
  static Request GetMysteryBoxID(Decimal bet, const Json& input);
  static Request GetSuperMysteryBoxID(Decimal bet, const Json& input);
};

}  // namespace features::lootboxes
