#pragma once
#include <algorithm>
#include <vector>

#include "features/promo/prizes/PromoItemPrizeLevel.h"
#include "models/campaigns/CampaignData.h"
#include "shell/carousel/SnapCarousel.h"
#include "shell/widgets/ProgressBarWithText.h"

namespace features::promo {

// A level of a campaign: what it asks for, how far the player is, and its prizes. "done": shown once the prizes are the
// player's.
class PromoPrizeLevel : public DefaultCarouselPage {
 public:
  void UpdateData(const PromoCampaignLevel& level, bool isCashback);
  PromoItemPrizeLevel& Prizes() const { return *prizes; }
  void PlayCompleteAnimation() { progressBar->PlayCompleteAnimation(); }

 private:
  Ref<Text> amount = field("amount");
  Ref<PromoItemPrizeLevel> prizes = field("prizes");
  Ref<ProgressBarWithText> progressBar = field("progressBar");
  Ref<Object> done = field("done");
};

// The levels of a campaign side by side. What the player completed since his last visit is handed out in front of him:
// prizes of a deposit fly to their counters; those of a cash-back campaign move one card to the left, which gathers
// them until the campaign ends. "level": a template; "cards": their place.
class PromoLevelScroll : public SnapCarousel {
 public:
  void Init() override {}
  void SetData(std::vector<PromoCampaignLevel> levels, int centredId);
  void ChooseLevel(int levelId);
  const PromoCampaignLevel* CenteredLevel() const { return levels.empty() ? nullptr : &levels[currentPageIndex]; }
  bool HasUnseen() const { return std::ranges::any_of(levels, &IsUnseen); }
  Routine CoShowCompleted();
  Routine CoHandOut();  // and what has been gathered
  void TryShowScrollTutorial();

  Event<const PromoCampaignLevel&> LevelCompleted;  // and left the strip

 private:
  static bool IsUnseen(const PromoCampaignLevel& level) { return level.Completed && !level.Confirmed; }
  void Center(size_t index);
  void Remove(size_t index);
  void Fly(const PromoPrizeLevel& card, Object* target);

  Template level = field("level");
  Ref<Object> cardsPlace = field("cards");
  bool isCashback = field("isCashback", false);
  std::vector<PromoCampaignLevel> levels;
  std::vector<Ref<PromoPrizeLevel>> cards;
  bool isFlying = false;
  Sequence tutorial;
};

}  // namespace features::promo
