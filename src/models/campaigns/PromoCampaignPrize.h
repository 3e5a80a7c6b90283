#pragma once
#include <string>

#include "core/prizes/PrizeNames.h"
#include "engine/data/Field.h"

namespace models {

struct PromoCampaignPrize {
  BonusBalanceType PrizeType = ReadPrizeType(field("type"));
  int Count = field("count");
  int UnconfirmedCount = field("unconfirmedCount");  // received, but not yet shown to the player
  int ReceivedCount = field("receivedCount");

  bool IsValid() const { return PrizeType != BonusBalanceType::None && Count > 0; }
  friend bool operator==(const PromoCampaignPrize&, const PromoCampaignPrize&) = default;

  static BonusBalanceType ReadPrizeType(std::string name);  // None and an error line for an unknown one
};

}  // namespace models
