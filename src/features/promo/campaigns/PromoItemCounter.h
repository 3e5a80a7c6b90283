#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "features/promo/campaigns/CampaignAmounts.h"
#include "features/promo/prizes/PromoItemPrizeLevel.h"

namespace features::promo {

// The prizes of one amount. Others push them out, upwards for a larger amount. "prizes": two PromoItemPrizeLevel, one
// above the other.
class PromoItemBonusScroll : public Component {
 public:
  void ChangeBonus(const std::vector<PromoCampaignPrize>& prizes, bool up, bool isFast);
  PromoItemPrizeLevel* Shown() const { return prizes[shown]; }

 private:
  std::vector<Ref<PromoItemPrizeLevel>> prizes = field("prizes");
  float spinDuration = field("spinDuration", 0.3f);
  size_t shown = 0;
  Tween spin;
};

// An amount to deposit with its two buttons, what it brings, and from where on there is more.
class PromoItemCounter : public Component {
 public:
  void OnCreate() override;
  void SetCounter(CampaignAmounts amounts, const Decimal& amount);
  void SetAmount(const Decimal& amount, bool withNotification = false);
  void ShowPaid(const Decimal& amount);  // only to be read: the prizes of this deposit are on their way
  const Decimal& SelectedAmount() const { return selectedAmount; }
  const CampaignAmounts& Amounts() const { return amounts; }
  PromoItemBonusScroll* BonusScroll() const { return bonusScroll; }

  Event<Decimal> AmountChanged;

 private:
  void Show(bool isFast, bool up);
  void OnPlusClicked() { SetAmount(amounts.Next(selectedAmount), true); }
  void OnMinusClicked() { SetAmount(amounts.Previous(selectedAmount), true); }

  Ref<Text> counter = field("counter"), infoText = field("infoText");
  Ref<Button> plusButton = field("plusButton"), minusButton = field("minusButton");
  Ref<PromoItemBonusScroll> bonusScroll = field("bonusScroll");
  CampaignAmounts amounts;
  Decimal selectedAmount;
};

}  // namespace features::promo
