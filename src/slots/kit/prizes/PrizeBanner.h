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

// The banner that announces a named prize, such as a jackpot: its picture, what has brought it, and what it pays. The
// more it pays, the larger and brighter it is, and the longer it stays. Every slot has it as "Popups/Prize".
//
// A component that pays such a prize calls `SayPrize` before the amount is counted into WIN. A big-win popup may follow
// and names the prize, too. If that tells hardly more than this prize, there is no banner before it. The banner also
// tells amounts that nothing else shows (`SayWin`).
class PrizeBanner : public Component {
 public:
  void OnCreate() override;
  void OnDisable() override { Hide(); }

  // These three are called by `SayPrize` and the functions after it, which find the banner of a slot. Call those.

  // Shows the banner until it has been read, or until a tap. The larger `worth`, the larger it is. `amount` is the text
  // that the player reads, and `jackpot` the one whose picture is shown.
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
  Ref<Particles> fireworks = field("fireworks");  // for large prizes
  std::string sound = field("sound");
  // How long it stays, by what it pays; and the longest time if it only names the prize.
  float shortest = field("shortest", 1.1f), longest = field("longest", 3.2f), named = field("named", 1.8f);
  Ref<PrizeLabel> label;
};

// Announces a prize on the banner of the slot in which the component `of` is. Does nothing for a prize without a name.
// Pass 0 for `pays` if the amount isn't known, or if a big-win popup follows and tells it. Pass `count` to announce
// several of a kind at once ("4 × MINI"); `pays` is then their sum. `cause` is a term that says what has brought the
// prize. It is only needed if game.json doesn't say that, and then `prize` needn't be one of the game's jackpots.
Routine SayPrize(const Component* of, const std::string& prize, Decimal pays = 0, int count = 1,
                 const char* cause = nullptr);
// Announces an amount that nothing else shows: the screen on which it was won is closed, and no big-win popup follows.
Routine SayWin(const Component* of, Decimal pays, const char* term = "Slot_YouHaveWon");
// The same, unless the amount is a big win: then the big-win popup that follows tells it, with this term below it.
Routine SaySmallWin(const Component* of, Decimal pays, const char* term = nullptr);
// Shows a popup with a smaller amount before a larger one is told. It has no button, and closes by itself or at a tap.
Routine TellFirst(const Component* of, SlotGamePopup* box, Decimal sum, float seconds);

}  // namespace slots
