/*
 * Maps a prize's name, in upper or lower case, to its bonus type, trying the special names before
 * those of the enum.
 */
#include "models/campaigns/PromoCampaignPrize.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace models {

BonusBalanceType PromoCampaignPrize::ReadPrizeType(std::string name) {
  std::string key = Upper(name);
  if (key == "SURPRISE") return BonusBalanceType::MYSTERY_BOX;
  if (key == "BIG_SURPRISE") return BonusBalanceType::SUPER_MYSTERY_BOX;
  // The prefix has 13 characters, so key[13] is the single digit: SECRET_WHEEL_6 passes,
  // SECRET_WHEEL_7 and SECRET_WHEEL_10 go on to ParseEnum.
  bool numbered = key.size() == 14 && key.starts_with("SECRET_WHEEL_") && key[13] >= '1' && key[13] <= '6';
  if (numbered) return BonusBalanceType::SECRET_WHEEL;
  auto type = ParseEnum<BonusBalanceType>(key);
  if (type && *type != BonusBalanceType::None) return *type;
  // An empty name gives None without an error line.
  if (!name.empty()) MQLogger::LogError("Can't Parse " + name + " to PrizeIconType");
  return BonusBalanceType::None;
}

}  // namespace models
