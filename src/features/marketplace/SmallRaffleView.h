#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "features/marketplace/MarketplaceData.h"
#include "features/wallet/PriceImage.h"
#include "shell/timers/DigitalTimerAnimation.h"
#include "shell/widgets/RemotePicture.h"

namespace features::marketplace {

// What something costs, in each currency that it takes.
class PriceItem : public Component {
 public:
  void Set(const Price& price);

 private:
  std::vector<Ref<PriceImage>> prices = field("prices");
};

// A raffle or product in the list. "timer", within "until": to a sale's begin; "mine": how many the player has;
// "closed": with the emblem of the status it is for; "faded": of the picture, which fades when it is over.
class SmallRaffleView : public Component {
 public:
  void OnCreate() override;
  void Set(const RaffleData& item);

 private:
  void OnClickMainButton();
  void ShowDate();
  Ref<RemotePicture> picture = field("picture");
  Ref<Text> title = field("title"), date = field("date"), mine = field("mine");
  Ref<DigitalTimerAnimation> timer = field("timer");
  Ref<PriceItem> price = field("price");
  Ref<Object> closed = field("closed"), isNew = field("isNew"), finished = field("finished"), until = field("until");
  Ref<Image> emblem = field("emblem");
  Ref<CanvasGroup> faded = field("faded");
  std::optional<RaffleData> raffleData;
};

}  // namespace features::marketplace
