#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "slots/kit/prizes/PrizeStrip.h"

namespace slots {

class LineSlotView;
class ReelBase;

// Strips of prizes over cells of the window, any number at once: one opens, runs, and the cell holds what it stopped
// on. Its template has sets of motion "open", "stop" and "close". A step of the round starts them, and clears them when
// it ends.
//   {"is": "CellStrips", "game": "games/ID/game", "panel": "HUD/Plate/Win", "strip": {"from": "slots/CellStrip", "with": {"game": "ID"}}}
class CellStrips : public Component {
 public:
  void OnCreate() override;
  Routine CoReveal(int cell, StripItem stop) { return CoReveal(cell, stop, stop); }
  Routine CoReveal(int cell, StripItem stop, StripItem leaves);  // something else on the reel
  // What they left on the reels: money flies from there to the panel.
  Routine CoPay(std::vector<std::string> texts, Decimal total);
  void Clear();

 private:
  struct Strip {
    Ref<PrizeStrip> strip;
    Ref<TweenAnimation> motion;
  };
  Strip& Over(int cell);
  Routine CoMove(Ref<TweenAnimation> motion, std::string id);

  Template strip = field("strip");
  Asset<PrizeGame> game = field("game");
  Ref<Object> panel = field("panel");
  Ref<LineSlotView> view;
  std::map<int, Strip> strips;  // by cells, made when the first opens there
};

}  // namespace slots
