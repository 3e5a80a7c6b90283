#pragma once
#include <vector>

#include "features/promo/campaigns/PromoCampaignBase.h"

namespace features::promo {

// The carousel of campaigns, a card for each. Completed ones come to the middle one after the other, hand out their
// prizes and go. "cards": their place; "group": all of it: it takes no touches meanwhile.
class PromoCampaignsScroll : public SnapCarousel {
 public:
  void Init() override;
  void SetData(const std::vector<CampaignData>& campaigns);
  void Deactivate();
  PromoCampaignBase* Middle() const { return cards.empty() ? nullptr : cards[currentPageIndex].Get(); }
  int CardCount() const { return static_cast<int>(cards.size()); }

  Event<const CampaignData&, const PromoCampaignLevel&, Decimal> ParticipateClicked;
  Event<> AllCampaignsCompleted;

 private:
  void Forget();  // they were another player's
  Routine CoFill();
  Routine CoComplete();
  void Place(size_t index);
  void Remove(size_t index);
  void Lay(int campaign);  // with this one in the middle, or the first
  void OnButtonClick(const CampaignData& campaign, const PromoCampaignLevel& level, Decimal amount) {
    ParticipateClicked.Raise(campaign, level, amount);
  }

  Ref<Object> cardsPlace = field("cards");
  Ref<CanvasGroup> group = field("group");
  float updateFadeTime = field("updateFadeTime", 0.2f), updateFadeAlpha = field("updateFadeAlpha", 0.4f);
  float animationDelay = field("animationDelay", 0.5f);
  Asset<PromoCampaignsConfig> campaignsConfig = field("campaignsConfig");
  std::vector<CampaignData> campaignsData;  // that have a card, or will
  std::vector<Ref<PromoCampaignBase>> cards;
  bool isFilled = false;
};

}  // namespace features::promo
