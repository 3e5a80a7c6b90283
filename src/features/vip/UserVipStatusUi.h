#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "features/vip/VipCard.h"
#include "features/vip/VipManager.h"
#include "services/popups/PopupUniversal.h"

namespace features::vip {

// The player's status in the top panel: a tap opens the club or the player's card, as the casino wants it. "date":
// the name of the status, and until when it lasts; "letters": in place of the emblem, where the market wants that;
// "popup": the name of the card's popup.
class UserVipStatusUi : public Component {
 public:
  void OnStart() override;

 private:
  void Show();
  void OnClick();
  void ShowCard();
  Ref<Image> emblem = field("emblem");
  Ref<Text> date = field("date"), letters = field("letters");
  std::string popupId = field("popup");
};

// The player's card, and a button that leads to how the status is kept or raised. "emblem": in place of the card, in
// markets that show none.
class VipStatusPopup : public PopupUniversal {
 public:
  void UpdateData(const Param& data) override;  // a UserSubscriptionData

 private:
  Ref<VipCard> card = field("card");
  Ref<Image> emblem = field("emblem");
};

// How many spins of the wheel a status gives at once: "X3".
class UserWheelMultiplierUi : public Component {
 public:
  void OnStart() override;
  static int GetMultiplier();

 private:
  void Show();
  Ref<Text> text = field("text");
};

}  // namespace features::vip
