#pragma once
#include "engine/ui/Text.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {

// Says what a prize that has a name is called, and what it is worth, over all else: "Popups/Prize" of every slot. Whoever
// pays one says it before the amount is celebrated. It also tells sums that nobody would see otherwise.
class PrizeBanner : public Component {
 public:
  void OnDisable() override { Hide(); }
  Routine CoSay(std::string words, std::string prize);  // over once it has been read, or at a tap
  const Prizes& Named() const { return game->prizes; }

 private:
  void Hide();
  Asset<PrizeGame> game = field("game");
  Ref<Text> name = field("name"), amount = field("amount");
  std::string sound = field("sound");
  float seconds = field("seconds", 1.7f);
};

// On the banner of the slot that this belongs to. Whatever has no name is passed over; 0: nobody has told what it pays, or
// a feast that follows does. Several of a kind are said at once, with what they pay together: "4 x MINI".
Routine SayPrize(const Component* of, const std::string& prize, Decimal pays = 0, int count = 1);
// A sum that nobody would see otherwise: what has won it is closed by now, or no other feast follows.
Routine SayWin(const Component* of, Decimal pays, const char* term = "Slot_YouHaveWon");
Routine SaySmallWin(const Component* of, Decimal pays);  // the same, unless a feast that follows tells it

}  // namespace slots
