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

// A symbol and what it holds, as `Prizes` reads it.
struct StripItem {
  int symbol = 0;
  std::string prize = {};
  bool operator==(const StripItem&) const = default;
};

// Prizes that run past in a small window, in any direction, until the one that was decided stands in it. The others are
// drawn from "passing", a list of symbols; what these hold is drawn by the game's "prizes". No two neighbours are the
// same, nor from the same group of "apart": [[17], [18, 19]]. They are as the cells of its reels:
//   {"is": "PrizeStrip", "game": "games/ID/game", "content": "./Content", "item": {"from": "slots/StripItem", "with":
//   {"game": "ID"}}, "passing": [12]}
class PrizeStrip : public Component {
 public:
  // At rest, with others than before; or all of these in their order, again and again.
  void Fill(std::vector<StripItem> all = {});
  void Turn();                     // on and on, until `CoRun` says where it stops
  Routine CoRun(StripItem stop);   // over when that stands in the middle
  Routine CoTease();               // it only twitches
  void Halt();                     // where it is
  SymbolContainer* Shown() const;  // in the middle
  std::vector<int> Passing = field("passing");
  // The name of a moment in the game. The table of game.json with this `when` decides which prizes the passing symbols
  // show.
  std::string When = field("when");

 private:
  struct Cell {
    SymbolContainer* symbol;
    int number;  // of the item that it shows
    StripItem item = {};
  };
  void MoveTo(float place);
  Routine CoTurn();
  StripItem Draw() const;
  StripItem DrawFor(int number) const;  // unlike its neighbours
  bool AreAlike(const StripItem& a, const StripItem& b) const;
  StripItem ItemAt(int number) const;

  Asset<PrizeGame> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  Template item = field("item");
  Ref<Object> content = field("content");
  std::vector<std::vector<int>> apart = field("apart");
  Vec2 step = field("step", Vec2{0, -150});  // to where an item stands after the next has come
  int count = field("count", 3);             // one more than the window shows at a time, at least
  float farScale = field("farScale", 0.8f);  // of those beside the middle
  float duration = field("duration", 2.2f);
  int fewest = field("fewest", 18), most = field("most", 24);  // items that pass by
  // Of `SpinReels`: items a second, and the time until then.
  float speed = field("speed", 12.0f), start = field("start", 0.4f);
  float teaseTime = field("teaseTime", 1.0f);
  std::vector<Curve> eases = field("eases");  // one of them is drawn

  std::vector<Cell> cells;
  std::vector<StripItem> items;  // none: they are drawn
  float at = 0;                  // the number of the item in the middle
  std::optional<int> last;       // of the decided one
  StripItem decided;
  Routine turning;
};

}  // namespace slots
