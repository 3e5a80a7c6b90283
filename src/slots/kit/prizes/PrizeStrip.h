#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {

class SymbolContainer;

// A symbol and its prize, in the form that `Prizes::Read` returns.
struct StripItem {
  int symbol = 0;
  std::string prize = {};
  bool operator==(const StripItem&) const = default;
};

// A strip of prizes that runs past in a small window and stops on the given one. The other symbols are drawn at random
// from "passing", and their prizes from the game's "prizes". Two neighbours are never the same, and never from the same
// group of "apart": [[17], [18, 19]]. The symbols look like those on the game's reels:
//   {"is": "PrizeStrip", "game": "games/ID/game", "content": "./Content", "passing": [12],
//    "item": {"from": "slots/StripItem", "with": {"game": "ID"}}}
class PrizeStrip : public Component {
 public:
  // Fills the strip without moving it: with new random symbols, or with these in their order, again and again.
  void Fill(std::vector<StripItem> all = {});
  void Turn();                     // runs until `CoRun` is called
  Routine CoRun(StripItem stop);   // runs, and stops with `stop` in the middle
  Routine CoTease();               // moves a little, as if it were about to run
  void Halt();                     // stops at once
  SymbolContainer* Shown() const;  // the symbol in the middle
  std::vector<int> Passing = field("passing");
  // The name of a moment in the game. The table of game.json with this `when` decides which prizes the passing symbols
  // show.
  std::string When = field("when");

 private:
  struct Cell {
    SymbolContainer* symbol;
    int number;  // the number of the item that it shows
    StripItem item = {};
  };
  void MoveTo(float place);
  Routine CoTurn();
  StripItem Draw() const;
  StripItem DrawFor(int number) const;  // differs from its neighbours
  bool AreAlike(const StripItem& a, const StripItem& b) const;
  StripItem ItemAt(int number) const;

  Asset<PrizeGame> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  Template item = field("item");
  Ref<Object> content = field("content");
  std::vector<std::vector<int>> apart = field("apart");
  Vec2 step = field("step", Vec2{0, -150});  // by how much the strip moves for one item
  int count = field("count", 3);             // how many cells are built: at least one more than the window shows
  float farScale = field("farScale", 0.8f);  // the scale of items beside the middle
  float duration = field("duration", 2.2f);
  int fewest = field("fewest", 18), most = field("most", 24);  // how many items pass by before it stops
  // For `Turn`: how many items pass by in a second, and how long it takes to reach that speed.
  float speed = field("speed", 12.0f), start = field("start", 0.4f);
  float teaseTime = field("teaseTime", 1.0f);
  std::vector<Curve> eases = field("eases");  // one of them is chosen at random

  std::vector<Cell> cells;
  std::vector<StripItem> items;  // what `Fill` was given; if empty, items are random
  float at = 0;                  // the number of the item in the middle
  std::optional<int> last;       // the number of the item on which it stops
  StripItem decided;
  Routine turning;
};

}  // namespace slots
