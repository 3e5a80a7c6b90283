/*
 * Answers what amounts a campaign's counter may stand on and which prizes each of them brings. The
 * constructor sorts the levels by their lower bound, and the searches for a level rely on that
 * order. LevelOf finds the range that holds an amount, NearestLevel also answers for gaps, and
 * clamping, stepping and prizes are built on these two. The last two functions look at a single
 * level and count what the player hasn't seen of it.
 */
#include "features/promo/campaigns/CampaignAmounts.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"

namespace features::promo {

CampaignAmounts::CampaignAmounts(const CampaignData& campaign, const Decimal& maxDeposit)
    : counter(campaign.LocalCounter(maxDeposit).value_or(PromoCampaignsCounter())),
      levels(campaign.PrizeLevels),
      isRange(campaign.Type() == PromoCampaignType::RangeDeposit) {
  // Completed levels go only while an open one is left. If all are completed they all stay, so the
  // list doesn't run empty for callers that index it.
  if (std::ranges::any_of(levels, [](const auto& level) { return !level.Completed; }))
    std::erase_if(levels, [](const auto& level) { return level.Completed; });
  SortBy(levels, &PromoCampaignLevel::Min);
}

Decimal CampaignAmounts::Clamp(const Decimal& wanted) const {
  // The inner max keeps the bounds in order for std::clamp when the largest deposit lies below the
  // smallest.
  Decimal amount = std::clamp(wanted, counter.Min, std::max(counter.Min, counter.Max));
  if (levels.empty() || LevelOf(amount)) return amount;
  // With levels 10–20 and 50–100, 30 becomes 20. An amount below the first level rises to that
  // level's Min.
  const PromoCampaignLevel& level = levels[NearestLevel(amount)];
  return std::clamp(amount, level.Min, std::max(level.Min, level.Max.value_or(counter.Max)));
}

const PromoCampaignLevel* CampaignAmounts::LevelOf(const Decimal& amount) const {
  for (auto level = levels.rbegin(); level != levels.rend(); ++level)
    if (amount >= level->Min && amount <= level->Max.value_or(counter.Max)) return &*level;
  return nullptr;
}

size_t CampaignAmounts::NearestLevel(const Decimal& amount) const {
  if (const auto* level = LevelOf(amount)) return static_cast<size_t>(level - levels.data());
  auto above = std::ranges::find_if(levels, [&](const auto& level) { return level.Min > amount; });
  // Below the first level this gives 0, and for an empty list too, so check for levels before
  // indexing with it.
  return static_cast<size_t>(std::max<ptrdiff_t>(0, above - levels.begin() - 1));
}

Decimal CampaignAmounts::Next(const Decimal& amount) const {
  Decimal next = std::min(amount + counter.Step, counter.Max);
  auto above = std::ranges::find_if(levels, [&](const auto& level) { return level.Min > amount; });
  // With levels 10–20 and 50–100, a step of 45 from 20 would reach 65 but stops at 50. A step of 5
  // would land on 25, in the gap, and goes on to 50 as well.
  bool isNear = above != levels.end() && above->Min < next;  // a large step stops at each level
  if (next > amount && !isNear && LevelOf(next)) return next;
  return above != levels.end() && above->Min <= counter.Max ? above->Min : amount;
}

Decimal CampaignAmounts::Previous(const Decimal& amount) const {
  Decimal previous = std::max(amount - counter.Step, counter.Min);
  // The start of a level stops a large step down: from 65 with a step of 45 the result is 50, not
  // 20.
  for (const auto& level : levels)
    if (level.Min < amount) previous = std::max(previous, level.Min);
  if (previous >= amount || LevelOf(previous)) return std::min(previous, amount);
  // The step fell into a gap, so the way leads to the highest upper bound below: from 50 back to
  // 20.
  Decimal best = counter.Min;
  for (const auto& level : levels)
    if (level.Max && *level.Max < amount) best = std::max(best, *level.Max);
  return best;
}

Decimal CampaignAmounts::Dividers(const Decimal& amount) const {
  // Reads levels[0], so call it only behind GrowsByDivider.
  return amount.DividedBy(levels[0].Divider, 0, Rounding::Floor);
}

std::vector<PromoCampaignPrize> CampaignAmounts::PrizesOf(const Decimal& amount) const {
  if (levels.empty()) return {};
  auto prizes = levels[NearestLevel(amount)].Prizes;
  // A divider of 20 and a deposit of 50 bring the prizes twice. Less than one divider still counts
  // as once, and the upper bound keeps the conversion to int in range.
  int times = GrowsByDivider() ? static_cast<int>(std::clamp(Dividers(amount).ToDouble(), 1.0, 1e6)) : 1;
  for (auto& prize : prizes) prize.Count *= times;
  return prizes;
}

std::optional<Decimal> CampaignAmounts::NextPrizes(const Decimal& amount) const {
  std::optional<Decimal> next;
  // With a divider of 20, 50 holds two whole ones, so the next prizes come at 60.
  if (GrowsByDivider()) next = (Dividers(amount) + 1) * levels[0].Divider;
  else if (size_t above = NearestLevel(amount) + 1; above < levels.size()) next = levels[above].Min;
  return next && *next <= counter.Max ? next : std::nullopt;
}

int UnseenTimes(const PromoCampaignLevel& level) {
  std::optional<int> least;
  for (const auto& prize : level.Prizes) {
    if (prize.UnconfirmedCount <= 0) continue;
    // 15 unseen at 5 a time make 3. If another prize of the level says 2, the mismatch is logged
    // and 2 is the result.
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
