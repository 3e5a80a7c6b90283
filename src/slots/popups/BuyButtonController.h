#pragma once
#include <functional>

#include "engine/scene/Component.h"

namespace slots {

// The base of screens on which a game sells bonuses. `input` is the number of a bonus, which its spin sends.
class BuyButtonController : public Component {
 public:
  virtual bool IsBuyBonusPopupOpen() const { return false; }
  virtual void ShowPopup() {}  // at the player's bet
  virtual void ShowPopupAt(Decimal /*bet*/) { ShowPopup(); }
  virtual void SyncBetForVoice() {}  // called when the player has changed the bet by voice
  virtual void ClosePopupForVoice() {}

  virtual bool Sells() const { return false; }                 // whether any bonus is for sale at any bet
  virtual Decimal PriceNow(int /*input*/) const { return 0; }  // the price at the player's bet; 0 if it isn't for sale

 protected:
  Routine CoAfterRules(std::function<void()> open);  // calls `open` when the player comes back from the rules
};

}  // namespace slots
