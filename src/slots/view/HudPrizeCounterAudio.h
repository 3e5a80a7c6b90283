#pragma once
#include "engine/scene/Component.h"

namespace services {
class AudioManager;
}

namespace slots {

// Plays a ticking sound while the amount on its object counts up.
class HudPrizeCounterAudio : public Component {
 public:
  void OnStart() override;
  void OnDisable() override { OnFinishChanging(); }

 private:
  void OnStartChanging();
  void OnFinishChanging();
  Ref<services::AudioManager> audioManager;
};

}  // namespace slots
