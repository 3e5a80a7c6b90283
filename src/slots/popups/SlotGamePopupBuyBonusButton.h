#pragma once
#include "engine/scene/Component.h"
#include "slots/popups/BuyButtonController.h"

namespace play {
class BetView;
}

namespace slots {

class SlotGamePopup;
class SlotView;

// What the casino allows after a bonus: to buy the same one again at once, or to open the game's own offer.
struct BuyBonusData {
  bool BuyBonusImmediately = field("BuyBonusImmediately");
  bool OpenPopup = field("OpenPopup");
};

// On the popup that tells what free spins have brought, in games that sell them: buys the same again, or opens the
// game's offer. The tap does what the button said when it was shown.
class SlotGamePopupBuyBonusButton : public Component {
 public:
  void OnStart() override;

 private:
  struct Offer {
    int input = 1;
    Decimal price = 0;        // of the same bonus, which begins once the popup has closed
    bool opensOffer = false;  // instead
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
