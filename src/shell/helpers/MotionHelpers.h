#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"

namespace shell {

// Several particle effects that come and go as one: actions "PlayParticles" and "StopParticles". Data: "fxCanvasGroup"
// (the own one).
class CustomFxActivator : public Component {
 public:
  void OnStart() override { StopParticles(); }
  void PlayParticles() { Switch(true); }
  void StopParticles() { Switch(false); }
  void Switch(bool on);

 private:
  Ref<CanvasGroup> fxCanvasGroup = field("fxCanvasGroup");
};

}  // namespace shell
