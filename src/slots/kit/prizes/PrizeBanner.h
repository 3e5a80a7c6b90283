#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {

class SlotGamePopup;

// The great moment of a slot: a prize that has a name arrives in the colours of its game, with its character and its
// picture, and says what has brought it and what it is worth: the more, the larger, brighter and longer. "Popups/Prize"
// of every slot. A component that pays one says it before the amount is celebrated; the big-win popup that follows
// names it, too. Where that would only say the same sum again, it counts up to a great one, and any other is celebrated
// here alone. It also tells sums that aren't shown elsewhere.
class PrizeBanner : public Component {
 public:
  void OnCreate() override;
  void OnDisable() override { Hide(); }
  // Over once it has been read, or at a tap. `jackpot`: whose picture it shows.
  Routine CoSay(std::string cause, std::string name, Decimal worth, std::string amount = {}, std::string jackpot = {});
  Routine CoSayJackpot(std::string prize, Decimal pays, int count, const char* cause);
  Routine CoTellFirst(Ref<SlotGamePopup> box, Decimal sum, float seconds);
  bool IsJackpot(const std::string& prize) const { return game->prizes.IsJackpot(prize); }

 private:
  void Hide();
  std::string CauseOf(const std::string& prize, const char* usual, Decimal worth) const;
  void ShowPicture(const std::string& prize);

  std::string id = field("id");
  Asset<PrizeGame> game = field("game");
  Ref<Text> cause = field("cause"), name = field("name"), amount = field("amount");
  Ref<Image> plate = field("plate"), picture = field("picture");
  std::vector<Ref<Image>> lights = field("lights");
  Ref<Image> shade = field("shade");
  Ref<Particles> fireworks = field("fireworks");  // for the great ones
  std::string sound = field("sound");
  float shortest = field("shortest", 1.1f), longest = field("longest", 3.2f);  // seconds, by its worth
  Ref<PrizeLabel> label;
};

// On the banner of the slot that this belongs to. A prize without a name is passed over. `pays` is 0 if its worth isn't
// known, or if a big-win popup that follows tells it. Several of a kind are said at once, with what they pay together:
// "4 × MINI". `cause`: a term that says what brings it, where the game's data don't; then the name may be none of its
// jackpots.
Routine SayPrize(const Component* of, const std::string& prize, Decimal pays = 0, int count = 1,
                 const char* cause = nullptr);
// A sum that isn't shown elsewhere: what has won it is closed by now, or no other big-win popup follows.
Routine SayWin(const Component* of, Decimal pays, const char* term = "Slot_YouHaveWon");
// The same, unless a big-win popup that follows tells it, and says the term below.
Routine SaySmallWin(const Component* of, Decimal pays, const char* term = nullptr);
// A smaller sum before a greater one: its popup has no button, and closes by itself or at a tap.
Routine TellFirst(const Component* of, SlotGamePopup* box, Decimal sum, float seconds);

}  // namespace slots
