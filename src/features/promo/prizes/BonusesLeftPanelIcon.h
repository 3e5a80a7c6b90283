#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/promo/prizes/PrizeFlights.h"
#include "models/balance/BonusBalanceData.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {

// What the player has of some bonuses, all together and in whole pieces. A surprise that he has opened and left counts.
struct BonusCount {
  int balance = 0, unseen = 0, fromCampaigns = 0;  // the last are part of `unseen`: they are still to fly in
  static BonusCount Of(const std::vector<BonusBalanceType>& kinds);  // none: all
};

// Wheels or boxes beside the campaigns, and the way to them. Prizes that are still to fly in count when they land.
class BonusesLeftPanelIcon : public Component {
 public:
  void OnStart() override;
  int CurrentCount() const { return currentCount; }

 private:
  void ShowBalance();
  void OnPrize(const PromoPrizeIncreasedEvent& prize);
  void UpdateData(int count);
  void OnClick() { OpenPage(pageId); }

  Ref<Text> countText = field("countText");
  std::vector<BonusBalanceType> kinds = field("kinds");
  PageId pageId = field("pageId");
  int currentCount = 0;
};

}  // namespace features::promo
