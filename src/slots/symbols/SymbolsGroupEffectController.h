#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/symbols/SymbolsGroupEffect.h"

namespace slots {

// Outlines the groups that some cells of the window form.
class SymbolsGroupEffectController : public Component {
 public:
  void Activate(const std::vector<int>& activeSymbols);  // position = reel + row x number of reels
  void Deactivate();
  bool IsActive() const { return isActive; }

 private:
  std::vector<Ref<Object>> pathPoints = field("pathPoints");
  Template effect = field("effect");
  int reelsAmount = field("reelsAmount", 5), symbolsPerReel = field("symbolsPerReel", 3);
  std::vector<Ref<SymbolsGroupEffect>> effects;
  bool isActive = false;
};

}  // namespace slots
