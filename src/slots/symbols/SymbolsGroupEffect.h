#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"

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

}  // namespace slots
