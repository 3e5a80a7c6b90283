#pragma once
#include <string>
#include <vector>

#include "core/SpritesContainer.h"
#include "engine/motion/Tween.h"

namespace slots {

NAMED_ENUM(SlotWinLineAnimationType, None = 0, Short = 1, Full = 2, Scatter = 3, Lazy = 4, PrizeShort = 5,
           PrizeFull = 6, Stack = 7, FullLooped = 8, ActivatorMorph = 9)

// How one symbol moves when it wins.
struct SlotSpriteAnimation {
  int Id = field("id");
  Asset<SpritesContainer> Sequence = field("sequence");
  float Speed = field("speed", 1.0f);  // a factor on the sheet's own rate
  bool IsLoop = field("loop", false);
};

struct SpriteAnimationByType {
  SlotWinLineAnimationType AnimationType = field("type", SlotWinLineAnimationType::Full);
  std::vector<SlotSpriteAnimation> SpriteAnimations = field("animations");
};

// All symbol animations of a game, looked up by the asset's name.
struct SlotAnimationConfig {
  std::string name = field("name");
  std::vector<SpriteAnimationByType> animations = field("animations");

  // Only the first group of a type counts.
  const SlotSpriteAnimation* GetAnimation(SlotWinLineAnimationType type, int id) const;
  const SpriteAnimationByType* GetAllAnimations(SlotWinLineAnimationType type) const;
};

}  // namespace slots
