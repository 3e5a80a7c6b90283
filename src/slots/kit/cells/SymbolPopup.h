#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {

// A strip of symbols that runs and stops on one that is decided already.
class SymbolStrip : public Component {
 public:
  Routine CoRun(int symbol);

 private:
  Asset<SlotGameConfig> config = field("config");
  Ref<Object> content = field("content");  // its middle is where the strip stops
  float cell = field("cell", 150.0f);      // from one symbol to the next
  int steps = field("steps", 24);
  float startDelay = field("startDelay", 0.4f), duration = field("duration", 2.4f);
  Curve ease = field("ease");
};

// Free spins with a symbol of their own: a strip draws it, then it stands large, and only then can they begin.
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
