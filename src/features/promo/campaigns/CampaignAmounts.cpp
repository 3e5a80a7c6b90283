#include "features/promo/campaigns/CampaignAmounts.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"

namespace features::promo {

CampaignAmounts::CampaignAmounts(const CampaignData& campaign, double maxDeposit)
    : counter(campaign.LocalCounter(maxDeposit).value_or(PromoCampaignsCounter())),
      levels(campaign.PrizeLevels),
      isRange(campaign.Type() == PromoCampaignType::RangeDeposit) {
  if (std::ranges::any_of(levels, [](const auto& level) { return !level.Completed; }))
    std::erase_if(levels, [](const auto& level) { return level.Completed; });
  SortBy(levels, &PromoCampaignLevel::Min);
}

double CampaignAmounts::Clamp(double amount) const {
  amount = std::clamp(amount, counter.Min, std::max(counter.Min, counter.Max));
  if (levels.empty() || LevelOf(amount)) return amount;
  const PromoCampaignLevel& level = levels[NearestLevel(amount)];
  return std::clamp(amount, level.Min, std::max(level.Min, level.Max.value_or(counter.Max)));
}

const PromoCampaignLevel* CampaignAmounts::LevelOf(double amount) const {
  for (auto level = levels.rbegin(); level != levels.rend(); ++level)
    if (amount >= level->Min && amount <= level->Max.value_or(counter.Max)) return &*level;
  return nullptr;
}

size_t CampaignAmounts::NearestLevel(double amount) const {
  if (const auto* level = LevelOf(amount)) return static_cast<size_t>(level - levels.data());
  auto above = std::ranges::find_if(levels, [&](const auto& level) { return level.Min > amount; });
  return static_cast<size_t>(std::max<ptrdiff_t>(0, above - levels.begin() - 1));
}

double CampaignAmounts::Next(double amount) const {
  double next = std::min(amount + counter.Step, counter.Max);
  if (next > amount && LevelOf(next)) return next;
  auto above = std::ranges::find_if(levels, [&](const auto& level) { return level.Min > amount; });
  return above != levels.end() && above->Min <= counter.Max ? above->Min : amount;
}

double CampaignAmounts::Previous(double amount) const {
  double previous = std::max(amount - counter.Step, counter.Min);
  if (previous >= amount || LevelOf(previous)) return std::min(previous, amount);
  double best = counter.Min;
  for (const auto& level : levels)
    if (level.Max && *level.Max < amount) best = std::max(best, *level.Max);
  return best;
}

double CampaignAmounts::Dividers(double amount) const {
  return std::floor(amount / levels[0].Divider + 1e-9);  // 0.3 holds three times 0.1
}

std::vector<PromoCampaignPrize> CampaignAmounts::PrizesOf(double amount) const {
  if (levels.empty()) return {};
  auto prizes = levels[NearestLevel(amount)].Prizes;
  int times = GrowsByDivider() ? static_cast<int>(std::clamp(Dividers(amount), 1.0, 1e6)) : 1;
  for (auto& prize : prizes) prize.Count *= times;
  return prizes;
}

std::optional<double> CampaignAmounts::NextPrizes(double amount) const {
  std::optional<double> next;
  if (GrowsByDivider())
    next = (Dividers(amount) + 1) * levels[0].Divider;
  else if (size_t above = NearestLevel(amount) + 1; above < levels.size())
    next = levels[above].Min;
  return next && *next <= counter.Max ? next : std::nullopt;
}

int UnseenTimes(const PromoCampaignLevel& level) {
  std::optional<int> least;
  for (const auto& prize : level.Prizes) {
    if (prize.UnconfirmedCount <= 0) continue;
    int times = prize.Count > 0 ? prize.UnconfirmedCount / prize.Count : 0;
    bool isEven = prize.Count > 0 && prize.UnconfirmedCount % prize.Count == 0;
    if (!isEven || times != least.value_or(times))
      MQLogger::LogError(
          Format("The prizes of level {0} don't agree: {1} of {2}", level.Id, prize.UnconfirmedCount, prize.Count));
    least = std::min(times, least.value_or(times));
  }
  return least.value_or(0);
}

std::vector<PromoCampaignPrize> UnseenPrizes(const PromoCampaignLevel& level) {
  std::vector<PromoCampaignPrize> unseen;
  int times = UnseenTimes(level);
  for (PromoCampaignPrize prize : level.Prizes) {
    if (prize.UnconfirmedCount <= 0) continue;
    prize.Count = std::min(prize.UnconfirmedCount, prize.Count * times);
    if (prize.Count > 0) unseen.push_back(prize);
  }
  return unseen;
}

}  // namespace features::promo
