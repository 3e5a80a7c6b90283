// No page uses it yet.
#pragma once
#include "core/IActivatable.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "slots/symbols/FrameAnimation.h"

namespace slots {

// The light on a reel that spins longer than the others. Add it to the object of the reel.
class SlotSpriteAnticipationAnimation : public Component, public core::IActivatable {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void Fade(float alpha);
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<FrameAnimation> frameAnimation = field("frameAnimation");
  float fadeDuration = field("fadeDuration", 0.3f);
  bool isActive = false;
};

}  // namespace slots
