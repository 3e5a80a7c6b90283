#include "slots/config/AnimationConfigSetter.h"

namespace slots {
namespace {
const Component::Known<AnimationConfigSetter> known("AnimationConfigSetter");
}

void AnimationConfigSetter::OnCreate() {
  if (!animConfigsBuiltIn.empty()) SetAnimationConfig(animConfigsBuiltIn.front(), 0);
}

void AnimationConfigSetter::SetAnimationConfig(Asset<SlotAnimationConfig> config, int index) {
  if (index < 0 || index >= static_cast<int>(gameConfig.size()) || !gameConfig[static_cast<size_t>(index)])
    return LogError(Host()->Path() + " has no configuration to give animations to");
  gameConfig[static_cast<size_t>(index)]->AddAnimationConfig(std::move(config));
}

void AnimationConfigSetter::ClearAnimConfigList() {
  for (auto& config : gameConfig)
    if (config) config->ClearAnimationConfig();
}

}  // namespace slots
