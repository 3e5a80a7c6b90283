#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/developer/Developer.h"

namespace features::developer {

// A row of buttons, of which the last one that was tapped is marked: the first one from the start. "marked", "plain":
// the pictures behind them.
class ToolbarToolkit : public Component {
 public:
  void AddButton(Button* button);
  void Clear();
  Event<int> ButtonClicked;  // its place in the row

 private:
  void Mark(int index);
  std::vector<Ref<Button>> buttons;
  std::string marked = field("marked", "plates/pill_gold"), plain = field("plain", "plates/pill_purple");
};

}  // namespace features::developer
