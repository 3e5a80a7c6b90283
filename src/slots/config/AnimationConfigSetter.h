#pragma once
#include "engine/scene/Component.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

// Gives a game's symbol animations to its configuration: those that came with the game at once, the others as the game
// page loads them.
class AnimationConfigSetter : public Component {
 public:
  void OnCreate() override;

  const std::vector<std::string>& AnimationConfig() const { return animConfigs; }  // what to load
  void AddBuiltInAnimationConfig(Asset<SlotAnimationConfig> config) { animConfigsBuiltIn.push_back(std::move(config)); }
  void SetAnimationConfig(Asset<SlotAnimationConfig> config, int gameConfigIndex);
  void ClearAnimConfigList();

 private:
  std::vector<Asset<SlotGameConfig>> gameConfig = field("gameConfig");
  std::vector<std::string> animConfigs = field("animConfigs");
  std::vector<Asset<SlotAnimationConfig>> animConfigsBuiltIn = field("animConfigsBuiltIn");
};

}  // namespace slots
