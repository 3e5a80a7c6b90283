#include "slots/config/SlotAnimationConfig.h"

namespace slots {

const SpriteAnimationByType* SlotAnimationConfig::GetAllAnimations(SlotWinLineAnimationType type) const {
  auto group =
      std::find_if(animations.begin(), animations.end(), [&](const auto& one) { return one.AnimationType == type; });
  return group == animations.end() ? nullptr : &*group;
}

const SlotSpriteAnimation* SlotAnimationConfig::GetAnimation(SlotWinLineAnimationType type, int id) const {
  const SpriteAnimationByType* group = GetAllAnimations(type);
  if (!group) return nullptr;
  auto one = std::find_if(group->SpriteAnimations.begin(), group->SpriteAnimations.end(),
                          [&](const auto& a) { return a.Id == id; });
  return one == group->SpriteAnimations.end() ? nullptr : &*one;
}

}  // namespace slots
