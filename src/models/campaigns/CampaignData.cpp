/*
 * Works out a campaign's state, its end and the amounts its deposit counter offers, and checks and
 * compares campaigns. Status rests on the two marks and is asked by HasJoined, SetCurrentLevel and
 * Equals. ProposedAmount is set by NextAmount when the campaign is read, and LocalCounter only
 * passes it on, so later changes to PrizeLevels don't move it. SetCurrentLevel alone alters the
 * campaign.
 */
#include "models/campaigns/CampaignData.h"

#include <tuple>

#include "core/market/CountryContainer.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace models {

// Completed wins when both marks are set.
PromoCampaignStatus CampaignData::Status() const {
  return completed   ? PromoCampaignStatus::Completed
         : activated ? PromoCampaignStatus::Active
                     : PromoCampaignStatus::Available;
}

// Where a campaign has levels to climb, each one needs its own mark, as an active campaign says
// nothing about which was joined.
bool CampaignData::HasJoined(const PromoCampaignLevel& level) const {
  const bool hasLevels = Type() == PromoCampaignType::LevelDeposit || Type() == PromoCampaignType::LevelCashback;
  return level.Activated || (!hasLevels && Status() == PromoCampaignStatus::Active);
}

// The level's end counts only when it is a positive number earlier than the campaign's: 1000
// against 2000 gives 1000, but 3000 or an empty text gives the campaign's 2000. The reference is
// into the level or this campaign, so both must outlive it.
const std::string& CampaignData::EndOf(const PromoCampaignLevel& level) const {
  long long own = ParseWhole(level.Finish).value_or(0);
  return own > 0 && own < ParseWhole(Finish).value_or(0) ? level.Finish : Finish;
}

std::optional<PromoCampaignsCounter> CampaignData::LocalCounter(Decimal maxDeposit) const {
  if (PrizeLevels.empty()) return std::nullopt;
  if (maxDeposit <= 0) maxDeposit = std::numeric_limits<long long>::max();
  // Sorting a copy keeps the order of PrizeLevels. Erasing keeps the order too, so open.front() is
  // the lowest level still open, while first may be completed.
  auto sorted = PrizeLevels;
  SortBy(sorted, &PromoCampaignLevel::Min);
  const PromoCampaignLevel& first = sorted.front();
  auto open = sorted;
  std::erase_if(open, [](const auto& level) { return level.Completed; });
  const int step = std::max(1, CountryContainer::Current().depositStep);
  // With every level completed there is no open range left, so the counter spans the whole
  // campaign and begins at its lowest Min.
  if (open.empty()) return PromoCampaignsCounter{first.Min, step, sorted.back().Max.value_or(maxDeposit), first.Min};

  Decimal max;
  for (const auto& level : open) max = std::max(max, level.Max.value_or(maxDeposit));
  // One level without an upper bound puts the limit at maxDeposit, even below another level's Max:
  // with 800, an unbounded level and a maxDeposit of 500, the loop gives 800 and this makes it
  // 500.
  if (std::ranges::any_of(open, [](const auto& level) { return !level.Max; })) max = maxDeposit;
  // What a range deposit already turned into prizes is no longer open.
  if (Type() == PromoCampaignType::RangeDeposit && !first.Prizes.empty() && first.Max)
    if (const auto& prize = first.Prizes.front(); prize.ReceivedCount > 0 && prize.Count > 0)
      max = *first.Max - (first.Divider * prize.ReceivedCount).DividedBy(prize.Count, 2);
  // For a partly used range deposit max is now what remains: Max 1000, Divider 100, Count 2 and
  // ReceivedCount 6 give 1000 - 100 * 6 / 2 = 700.
  return PromoCampaignsCounter{ProposedAmount, step, max, open.front().Min};
}

// The lowest level is for whoever asks for it: the one above brings more.
Decimal CampaignData::NextAmount(std::vector<PromoCampaignLevel> levels) {
  if (levels.empty()) return 0;
  SortBy(levels, &PromoCampaignLevel::Min);
  // Starts at the second level, which the check for an empty list makes possible. Mins of 10, 20
  // (completed) and 50 give 50; a single level of 10 gives 10.
  auto next = std::find_if(levels.begin() + 1, levels.end(), [](const auto& level) { return !level.Completed; });
  return next == levels.end() ? levels.front().Min : next->Min;
}

void CampaignData::SetCurrentLevel() {
  if (Type() != PromoCampaignType::LevelCashback || Status() != PromoCampaignStatus::Active) return;
  // Goes by the order of the list, not by Min. When all levels are completed, none is marked.
  auto open = std::ranges::find(PrizeLevels, false, &PromoCampaignLevel::Completed);
  bool begun = std::ranges::any_of(PrizeLevels, &PromoCampaignLevel::Completed);
  if (!begun) open = PrizeLevels.begin();
  if (open != PrizeLevels.end()) open->Current = true;
}

bool CampaignData::IsValid() const {
  auto fault = [&]() -> std::string {
    if (Id < 1) return "invalid Id";
    if (Type() == PromoCampaignType::None) return "invalid Type: " + TypeString;
    if (Title.empty()) return "no Title";
    if (!IsFinishTime(Finish)) return "invalid Finish: " + Finish;
    if (PrizeLevels.empty()) return "no PrizeLevels";
    for (const auto& level : PrizeLevels) {
      if (!level.IsValid()) return "invalid PrizeLevel";
      // A level without Max, or with a Divider of 0, passes this check.
      if (Type() == PromoCampaignType::RangeDeposit && level.Max && level.Divider > 0 && level.Divider > *level.Max)
        return Format("a level {0} with Divider ({1}) > Max ({2})", level.Id, level.Divider, *level.Max);
    }
    return {};
  }();
  if (!fault.empty()) MQLogger::LogError(Format("[CampaignData.IsValid] Campaign {0} has {1}", Id, fault));
  return fault.empty();
}

bool CampaignData::Equals(const CampaignData& other) const {
  // A new field counts as a change only once it is listed here. The activated and completed marks
  // are compared through Status() instead.
  auto compared = [](const CampaignData& one) {
    return std::tie(one.Id, one.Title, one.TypeString, one.Finish, one.ImageUrlDay, one.ImageUrlNight, one.Rules,
                    one.Confirmed, one.Games);
  };
  return compared(*this) == compared(other) && Status() == other.Status() &&
         std::ranges::equal(PrizeLevels, other.PrizeLevels, [](const auto& a, const auto& b) { return a.Equals(b); });
}

}  // namespace models
