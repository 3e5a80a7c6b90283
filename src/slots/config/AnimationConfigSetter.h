#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "play/interfaces/GamePageInterfaces.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

// The animation of a symbol's win, made of the pictures beside its own: "lion_win_1" and so on for "lion". nullptr if
// there are none.
Asset<SpritesContainer> PicturesOfWin(const std::string& symbol);

// Adds symbol animations to a game's configuration: those that belong to the game at once, others when the game page
// has loaded them. Without either, the pictures beside the symbols are used.
class AnimationConfigSetter : public Component, public IAnimationReceiver {
 public:
  void OnCreate() override;

  const std::vector<std::string>& AnimationConfig() const override { return animConfigs; }
  void LoadAnimationConfig(const std::string& content, int index) override;
  void AddBuiltInAnimationConfig(Asset<SlotAnimationConfig> config) { animConfigsBuiltIn.push_back(std::move(config)); }
  void SetAnimationConfig(Asset<SlotAnimationConfig> config, int gameConfigIndex);
  void ClearAnimConfigList() override;

 private:
  std::vector<Asset<SlotGameConfig>> gameConfig = field("gameConfig");
  std::vector<std::string> animConfigs = field("animConfigs");
  std::vector<Asset<SlotAnimationConfig>> animConfigsBuiltIn = field("animConfigsBuiltIn");
};

}  // namespace slots
