#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/promo/Promo.h"
#include "models/campaigns/PromoCampaignPrize.h"

namespace features::promo {

// A prize and how much of it there is.
class PromoItemPrize : public Component {
 public:
  void Show(PrizeIconType type, const std::string& amount);
  const std::string& Picture() const { return picture; }

 private:
  Ref<Image> image = field("image");
  Ref<Text> count = field("count");
  std::string picture;
};

PrizeIconType IconOf(BonusBalanceType prize);

// Prizes side by side; many become smaller, or go to and fro ("slides"). Where a "box" is there, it stands for more
// than "most", and a tap shows for a moment what is in it. "prize": a template; "total": a Text.
class PromoItemPrizeLevel : public Component {
 public:
  using Line = std::vector<std::pair<PrizeIconType, std::string>>;  // with their amounts as texts

  void OnCreate() override;
  void OnShown(bool isShown) override {
    if (isShown) sliding.Play();
    else sliding.Pause();
  }
  void UpdateData(std::vector<PromoCampaignPrize> prizes);
  void Show(const Line& prizes);
  const std::vector<PromoCampaignPrize>& Prizes() const { return prizeData; }
  const PromoItemPrize* ItemOf(size_t prize) const { return items[prizeData.size() - 1 - prize]; }
  // Around the flight of its prizes: what stands in a box is taken out first. False: there is none to open.
  bool Open();
  void Close() { ShowDetails(false); }

 private:
  void ToggleDetails() { ShowDetails(!isOpen); }
  void ShowDetails(bool open);

  Template prize = field("prize");
  Ref<Object> row = field("row");
  Ref<CanvasGroup> box = field("box");
  Ref<Text> total = field("total");
  Ref<Button> detailsButton = field("detailsButton");
  int most = field("most", 3);
  float autoCloseDelay = field("autoCloseDelay", 2.0f);
  std::vector<PromoCampaignPrize> prizeData;
  std::vector<Ref<PromoItemPrize>> items;
  bool isBox = false, isOpen = false;
  bool slides = field("slides", false);
  float slideSpeed = field("slideSpeed", 50.0f);
  Tween closing, sliding;
};

std::string NamesOf(const PromoItemPrizeLevel::Line& prizes);  // "Wheel of Fortune spins + Surprises"
std::string NamesOf(const std::vector<PromoCampaignPrize>& prizes);

}  // namespace features::promo
