#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/lootboxes/LootBoxes.h"

namespace features::lootboxes {

// Surprise boxes.
struct BoxRequests : Builders {
  static Request CheckFinishLootBox(RequestKey key) { return Make(POST, key); }
  static Request GetMysteryBoxID(Decimal bet, const Json& input);
  static Request GetSuperMysteryBoxID(Decimal bet, const Json& input);
};

}  // namespace features::lootboxes
