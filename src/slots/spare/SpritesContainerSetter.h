// No page uses them yet.
#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/symbols/FrameAnimation.h"

namespace slots {

// Gives the frame animations below it their pictures, once the game's symbol animations have arrived.
class SpritesContainerSetter : public Component {
 public:
  void OnStart() override;
  bool IsSet() const { return isSet; }

 private:
  Routine CoWaitForConfig();
  Asset<SlotGameConfig> gameConfig = field("gameConfig");
  std::string specialAnimationConfigName = field("specialAnimationConfigName");  // empty: the first
  bool isSet = false;
};

// Stands beside a frame animation and says whose pictures it takes.
class SpritesContainerSetterItem : public Component {
 public:
  void SetSpritesContainerByGameConfig(const SlotAnimationConfig& animationConfig);

 private:
  SlotWinLineAnimationType animationType = field("animationType", SlotWinLineAnimationType::Stack);
  int animationId = field("animationId");
};

}  // namespace slots
