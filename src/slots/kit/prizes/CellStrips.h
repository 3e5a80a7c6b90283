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

// Reveals prizes on cells of the window. A strip opens over a cell and runs, and the cell then shows the prize on which
// it stopped. Several can run at once. A step of the round calls `CoReveal` for each cell, and `Clear` when it ends.
// The template of a strip has a TweenAnimation with the sets "open", "stop" and "close".
//   {"is": "CellStrips", "strip": {"from": "slots/CellStrip", "with": {"game": "ID"}}}
class CellStrips : public Component {
 public:
  void OnCreate() override;
  Routine CoReveal(int cell, StripItem stop) { return CoReveal(cell, stop, stop); }
  Routine CoReveal(int cell, StripItem stop, StripItem leaves);  // the cell then shows `leaves`
  void Clear();

 private:
  struct Strip {
    Ref<PrizeStrip> strip;
    Ref<TweenAnimation> motion;
  };
  Strip& Over(int cell);
  Routine CoMove(Ref<TweenAnimation> motion, std::string id);

  Template strip = field("strip");
  Ref<LineSlotView> view;
  std::map<int, Strip> strips;  // by their cells; built when a cell is first revealed
};

}  // namespace slots
