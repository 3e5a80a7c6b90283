#pragma once
#include <optional>
#include <vector>

#include "features/promo/Promo.h"
#include "models/campaigns/CampaignData.h"

namespace features::promo {

// What a player can deposit in a campaign, and what each amount brings him. Levels are ranges of amounts; between them
// may be gaps, which no counter steps into.
class CampaignAmounts {
 public:
  CampaignAmounts() = default;
  CampaignAmounts(const CampaignData& campaign, const Decimal& maxDeposit);  // 0: nobody knows the largest

  Decimal Initial() const { return Clamp(counter.Initial > 0 ? counter.Initial : counter.Min); }
  const Decimal& Min() const { return counter.Min; }
  const Decimal& Max() const { return counter.Max; }
  Decimal Clamp(const Decimal& amount) const;  // also out of a gap: a deposit of what it says earns something
  Decimal Next(const Decimal& amount) const;   // the same where it goes no further
  Decimal Previous(const Decimal& amount) const;

  const PromoCampaignLevel* LevelOf(const Decimal& amount) const;  // where two ranges touch, the later one
  size_t NearestLevel(const Decimal& amount) const;                // for one in a gap, the level before it
  std::vector<PromoCampaignPrize> PrizesOf(const Decimal& amount) const;
  std::optional<Decimal> NextPrizes(const Decimal& amount) const;  // from which amount on there are more

  const std::vector<PromoCampaignLevel>& Levels() const { return levels; }  // those that are open, by amount

 private:
  bool GrowsByDivider() const { return isRange && !levels.empty() && levels[0].Divider > 0; }
  Decimal Dividers(const Decimal& amount) const;  // whole ones
  PromoCampaignsCounter counter;
  std::vector<PromoCampaignLevel> levels;
  bool isRange = false;  // each whole divider brings the prizes once more
};

// What a deposit has brought and the player hasn't seen yet: so many times the level's prizes. Where the casino's
// counts don't agree, the smallest counts.
int UnseenTimes(const PromoCampaignLevel& level);
std::vector<PromoCampaignPrize> UnseenPrizes(const PromoCampaignLevel& level);

}  // namespace features::promo
