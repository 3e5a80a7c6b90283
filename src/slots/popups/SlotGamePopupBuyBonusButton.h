#pragma once
#include "engine/scene/Component.h"
#include "slots/popups/BuyButtonController.h"

namespace play {
class BetView;
}

namespace slots {

class SlotGamePopup;
class SlotView;

// What the casino allows after a bonus: buying the same one again, or opening the screen where bonuses are sold.
struct BuyBonusData {
  bool BuyBonusImmediately = field("BuyBonusImmediately");
  bool OpenPopup = field("OpenPopup");
};

// A button on the popup with the total of free spins, in games that sell them. It buys the same bonus again, or opens
// the screen where bonuses are sold. A tap does what the button said when it appeared, even if prices have changed
// since.
class SlotGamePopupBuyBonusButton : public Component {
 public:
  void OnStart() override;

 private:
  struct Offer {
    int input = 1;
    Decimal price = 0;        // the price of the same bonus, which begins when the popup has closed
    bool opensOffer = false;  // true: the button opens the screen instead
    Decimal bet = 0;          // at which it was bought
  };
  Offer Decide() const;
  void OnRemoteValues();
  void OnPanelActive(bool isActive);
  void OnResult();  // of a spin
  void OnTap();
  void OnBonusBegins();
  Routine CoOpenOffer();

  Ref<SlotGamePopup> popup;
  Ref<SlotView> slotView;
  Ref<play::BetView> betView;
  Ref<BuyButtonController> shop;
  BuyBonusData allowed = Default<BuyBonusData>();
  Offer said;
  bool isTapped = false;  // since the last result
};

}  // namespace slots
