#pragma once
#include <string>

#include "core/IActivatable.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"

namespace slots {

// Lights behind the reels that blink while a bonus may still come.
class SlotBlinkingBackground : public Component, public IActivatable {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  Ref<TweenAnimation> anticipationBlinkAnim = field("anticipationBlinkAnim");
  std::string blinkId = field("blinkId", "blink");
  std::string restId = field("restId", "rest");
  bool isActive = false;
};

}  // namespace slots
