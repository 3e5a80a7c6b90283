#pragma once
#include "play/records/Bet.h"
#include "slots/popups/BuyButtonController.h"

namespace play {
class BetView;
}

namespace slots {

class SlotGameGrandPopup;
class SlotGamePopup;
class SlotView;

// What the casino allows after a bonus: to buy the same one again at once, or to open the game's own offer.
struct BuyBonusData {
  bool BuyBonusImmediately = field("BuyBonusImmediately");
  bool OpenPopup = field("OpenPopup");
};

// Offers on the popups that end a bonus to buy another. A bought bonus is a spin with another input, which the bet
// panel starts by itself once the game is at rest.
class SlotGamePopupBuyBonusButton : public Component {
 public:
  void OnStart() override;

 private:
  struct Offer {
    bool buyNow, showPopup, resetInput;
  };
  Offer Current() const;
  void OnRemoteValues();
  void OnPanelActive(bool isActive);
  void OnResult();  // of a spin
  void OnBuyBonus();
  bool IsDefaultInput() const;
  double BonusPrice() const;  // at the bet of the spin
  void OfferEverywhere(bool activate, bool repeat, double price);
  Routine CoGoOn(Ref<SlotGamePopup> closing, bool showPopup);

  Ref<BuyButtonController> buyButtonController = field("buyButtonController");
  float delayBeforePopupShow = field("delayBeforePopupShow", 0.5f);
  int defaultInput = field("defaultInput", 1);              // of an ordinary spin
  std::vector<int> defaultInputs = field("defaultInputs");  // where there are several

  Ref<SlotView> slotView;
  Ref<play::BetView> betView;
  std::vector<Ref<SlotGamePopup>> popups;
  std::vector<Ref<SlotGameGrandPopup>> grandPopups;
  BuyBonusData showButton = Default<BuyBonusData>();
  float betValue = 0;
  int input = 0;
};

}  // namespace slots
