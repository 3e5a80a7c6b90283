#pragma once
#include "engine/scene/Component.h"
#include "slots/popups/BuyButtonController.h"

namespace play {
class BetView;
}

namespace slots {

class SlotGamePopup;
class SlotView;

// What the casino wants the button to offer.
struct BuyBonusData {
  bool BuyBonusImmediately = field("BuyBonusImmediately");  // the one that he had bought, by its price
  bool OpenPopup = field("OpenPopup");                      // any, after each series of free spins
};

// A button on the popup with the total of free spins, in games that sell them. It leads to the screen where bonuses are
// sold, at the bet of the round that has ended: only there he buys.
class SlotGamePopupBuyBonusButton : public Component {
 public:
  void OnStart() override;

 private:
  void OnRemoteValues();
  void OnPanelActive(bool isActive);
  void OnResult();  // of a spin
  void OnTap();
  Routine CoOpenOffer();
  bool MayOffer() const;

  Ref<SlotGamePopup> popup;
  Ref<SlotView> slotView;
  Ref<play::BetView> betView;
  Ref<BuyButtonController> shop;
  BuyBonusData allowed = Default<BuyBonusData>();
  int input = 1;               // of the last spin
  Decimal bet = 0, price = 0;  // its bet, and what its bonus costs there; 0 if it was an ordinary spin
  bool namesPrice = false;
};

}  // namespace slots
