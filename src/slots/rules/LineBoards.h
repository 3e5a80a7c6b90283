#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

// A small drawing of the window with some of its cells marked, such as those of a win line.
class LineBoard : public Graphic {
 public:
  void Show(std::vector<int> cells, Asset<SlotGameConfig> config);
  void Paint(Painter& painter, Area area) override;

 protected:
  Asset<SlotGameConfig> config = field("config");

 private:
  std::vector<int> marked;
};

// All win lines of the LineTable on its object, one board each.
class LineBoards : public Component {
 public:
  void OnCreate() override;

 private:
  Asset<SlotGameConfig> config = field("config");
  Template board = field("board");  // holds a LineBoard and the text "Number"
};

}  // namespace slots
