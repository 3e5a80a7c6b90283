#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {

// A strip of symbols that runs past and stops on the given one.
class SymbolStrip : public Component {
 public:
  Routine CoRun(int symbol);

 private:
  Asset<SlotGameConfig> config = field("config");
  Ref<Object> content = field("content");  // holds the symbols; the strip stops in its middle
  float cell = field("cell", 150.0f);      // the distance from one symbol to the next
  int steps = field("steps", 24);          // how many symbols run past
  float startDelay = field("startDelay", 0.4f), duration = field("duration", 2.4f);
  Curve ease = field("ease");
};

// The popup before free spins that have a special symbol. A strip runs until it shows the symbol, which then appears
// large. Only after that can the player start the free spins.
class SymbolPopup : public SlotGamePopup {
 public:
  void SetSymbol(int id) { symbol = id; }
  void Activate(const Param& param) override;
  void DeactivateFast() override;

 private:
  Routine CoDraw();

  Asset<SlotGameConfig> gameConfig = field("gameConfig");
  Ref<SymbolStrip> strip = field("strip");
  Ref<Image> picture = field("picture");
  Ref<TweenAnimation> motion = field("motion");  // "draw" when it opens, "drawn" once the strip stands
  int symbol = -1;
};

}  // namespace slots
