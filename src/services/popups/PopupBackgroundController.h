#pragma once
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace services {

// The dark layer between a popup and the rest. While it is dark, nothing behind it can be touched.
class PopupBackgroundController : public Component {
 public:
  void OnStart() override;
  void Darkened();
  void Undarkened(bool isFast);
  void SetFadeAlpha(float alpha);

 private:
  Ref<TweenAnimation> fadeBg = field("fadeBg");  // its set "fade" darkens
  Ref<Image> raycasting = field("raycasting");
};

}  // namespace services
