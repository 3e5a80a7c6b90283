#pragma once
#include "engine/ui/Button.h"
#include "features/vip/VipCard.h"
#include "features/vip/VipManager.h"
#include "services/popups/PopupUniversal.h"

namespace features::vip {

// The player's status in the top panel: a tap opens the club, or his card, as the casino wants it. "date": what it
// is called, and until when he has it; "popup": the name of the card's popup.
class UserVipStatusUi : public Component {
 public:
  void OnStart() override;

 private:
  void Show();
  void OnClick();
  void ShowCard();
  Ref<Image> emblem = field("emblem");
  Ref<Text> date = field("date");
  std::string popupId = field("popup");
};

// The player's card, and a button to what keeps or lifts his status. "emblem": in its place, in markets that show no
// cards.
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
