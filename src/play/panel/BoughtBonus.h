#pragma once
#include "engine/base/Decimal.h"
#include "engine/base/Event.h"

namespace play {

// What the player has chosen on the popup with the total of a bonus: to buy the same one again, which begins by itself
// once the page is at rest, or to see what else is for sale.
class BoughtBonus {
 public:
  // `startGameFromPopup`: the bonus begins, at this price. `showBuyBonusPopup`: he looks at what is for sale.
  void StartGameAfterPopup(Decimal bet, bool startGameFromPopup, bool showBuyBonusPopup);
  void EmulateOnPlayClickedFromPopup();
  void ResetBuyBonusState();
  void GiveUp() { startGameFromPopup = false; }  // he plays before it has begun
  bool BuyBonusActive() const { return startGameFromPopup; }
  bool ShowBonusPopup() const { return showBuyBonusPopup; }

  Event<> BonusBegins;        // raised before the play that starts it
  Event<Decimal> BonusPaid;   // its play begins, at this price
  Event<> BonusStateCleared;  // nothing waits any more

 private:
  Decimal bonusBet = 0;
  bool startGameFromPopup = false, showBuyBonusPopup = false;
};

}  // namespace play
