#pragma once
#include "engine/scene/Component.h"

namespace slots {

// What voice control asks of a game's offer to buy its bonus.
class IBuyBonusPopupStateProvider {
 public:
  virtual ~IBuyBonusPopupStateProvider() = default;
  virtual bool IsBuyBonusPopupOpen() const = 0;
};
class IBuyBonusPopupVoiceController {
 public:
  virtual ~IBuyBonusPopupVoiceController() = default;
  virtual void SyncBetForVoice() = 0;  // the bet was changed by a word
  virtual void ClosePopupForVoice() = 0;
};

// The base of a game's own offer. Each kind of bonus is the input of its spin.
class BuyButtonController : public Component, public IBuyBonusPopupStateProvider, public IBuyBonusPopupVoiceController {
 public:
  bool IsBuyBonusPopupOpen() const override { return false; }
  virtual void ShowPopup() {}
  void SyncBetForVoice() override {}
  void ClosePopupForVoice() override {}

  virtual bool Sells() const { return false; }                         // anything, at any bet
  virtual double PriceNow(int /*input*/) const { return 0; }           // at the player's own bet; 0: not for sale
  virtual void Expect(int /*input*/) {}                                // the play that follows buys it

 protected:
  Routine CoAfterRules(std::function<void()> open);  // who comes back from the rules finds the offer as he left it
};

}  // namespace slots
