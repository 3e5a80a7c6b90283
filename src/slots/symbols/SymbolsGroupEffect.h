#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"
#include "slots/symbols/SymbolsGroupEffectModel.h"

namespace slots {

// One outline, with sparks along each edge.
class SymbolsGroupEffect : public Component {
 public:
  void OnCreate() override;
  void Activate(const std::vector<Vec2>& wayPoints);  // places on the screen
  void Deactivate();                                  // fades, then it is gone
  bool IsActive() const { return isActive; }

 private:
  Template symbolEdgeFX = field("symbolEdgeFX");
  float fadeDuration = field("fadeDuration", 0.3f);
  std::vector<Ref<Particles>> particles;
  Ref<CanvasGroup> canvasGroup;
  bool isActive = false;
};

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
