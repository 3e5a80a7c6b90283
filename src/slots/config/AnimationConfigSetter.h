#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "play/interfaces/GamePageInterfaces.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

// The pictures of a symbol's win, which stand beside its own: "lion_win_1" and on for "lion". Nothing without any.
Asset<SpritesContainer> PicturesOfWin(const std::string& symbol);

// Gives a game's symbol animations to its configuration: those that came with the game at once, the others as the game
// page loads them. A game with neither moves its symbols by the pictures beside them.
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
