#pragma once
#include <functional>

#include "engine/scene/Component.h"

namespace slots {

// The base of a game's own offer. Each kind of bonus is the input of its spin.
class BuyButtonController : public Component {
 public:
  virtual bool IsBuyBonusPopupOpen() const { return false; }
  virtual void ShowPopup() {}
  virtual void SyncBetForVoice() {}  // the bet was changed by a word
  virtual void ClosePopupForVoice() {}

  virtual bool Sells() const { return false; }                 // anything, at any bet
  virtual Decimal PriceNow(int /*input*/) const { return 0; }  // at the player's own bet; 0: not for sale
  virtual void Expect(int /*input*/) {}                        // the play that follows buys it

 protected:
  Routine CoAfterRules(std::function<void()> open);  // calls `open` when the player comes back from the rules
};

}  // namespace slots
