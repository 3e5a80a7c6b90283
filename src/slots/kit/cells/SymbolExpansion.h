#pragma once
#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

class LineSlotView;

// A symbol that covers each reel it stands on, and then pays on all of them.
class SymbolExpansion : public Component {
 public:
  void OnCreate() override;
  void ShowSymbol(int id);  // which one it is while the series runs; 0: none
  Routine CoPlay(int symbol, double win, std::map<int, std::string> texts);  // beside the new symbols, by cell

 private:
  Asset<SlotGameConfig> config = field("config");
  Ref<Image> badge = field("badge");
  float startDelay = field("startDelay", 0.6f);
  float cellDelay = field("cellDelay", 0.1f), reelDelay = field("reelDelay", 0.25f);
  Ref<LineSlotView> view;
};

}  // namespace slots
