#include "features/vip/VipProgressData.h"

#include "core/prizes/PrizeNames.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace features::vip {

std::optional<VipStatus> ReadStatus(const std::string& name) {
  if (name.empty()) return std::nullopt;
  auto status = ParseEnum<VipStatus>(Upper(name));
  if (!status) MQLogger::LogError("unknown VIP status: " + name);
  return status;
}

const VipStatusConfigData* VipStatusProgressData::GetConfigByStatus(VipStatus status) const {
  auto found = std::ranges::find(Config, status, &VipStatusConfigData::Status);
  return found == Config.end() ? nullptr : &*found;
}

PrizeIconType UserDailySumBet::ReadPrize(const std::string& name) {
  std::string word = Upper(name);
  if (auto prize = FindWord(ParserTypePrize, word)) return *prize;
  if (word.find("SECRET_WHEEL") != std::string::npos) return PrizeIconType::SecretWheel;
  MQLogger::LogError("unknown prize: " + name);
  return PrizeIconType::None;
}

MilestoneProgressData UserDailySumBet::ReadMilestones(const Json& intervals, PrizeIconType prize) {
  vip::MilestoneProgressData scale;
  Decimal last;
  for (const Json& interval : intervals.Items()) {
    auto from = ReadValue<Decimal>(interval["minAmount"]);
    scale.SliderValue.push_back({from, ReadValue<int>(interval["currencyCount"]), prize});
    last = std::max({last, from, ReadValue<Decimal>(interval["maxAmount"])});
  }
  scale.MaxValueSlider = last * Decimal(1.1);  // the last mark stands a little before the end
  return scale;
}

std::vector<BonusPackItem> VipStatusPopupProgressData::ReadPacks(const Json& packs, const Json& metaMoneyPacks) {
  std::vector<vip::BonusPackItem> all;
  auto add = [&](const Json& pack, PrizeIconType prize) {
    auto whole = [&](const char* key) { return ReadWhole(Json(std::trunc(pack[key].Double())), 0); };
    if (prize != PrizeIconType::None) all.push_back({prize, whole("maxAmount"), whole("currentAmount")});
  };
  for (const Json& pack : packs.Items()) add(pack, UserDailySumBet::ReadPrize(pack["currencyType"].Text()));
  for (const Json& pack : metaMoneyPacks.Items()) {
    auto currency = FindWord(ParserCurrency, pack["type"].Text());
    auto prize = currency ? FindWord(BridgerCurrency, *currency) : std::nullopt;
    add(pack, prize.value_or(PrizeIconType::MetaCrystal));
  }
  return all;
}

}  // namespace features::vip
