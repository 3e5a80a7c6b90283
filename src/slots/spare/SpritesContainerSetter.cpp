/*
 * Waits frame by frame until the game config yields an animation config, then hands it to the
 * items below. Each item looks up its sequence by type and id and passes it to the FrameAnimation
 * on its own object.
 */
#include "slots/spare/SpritesContainerSetter.h"

#include <fmt/format.h>

#include "engine/base/Log.h"

namespace slots {
namespace {
const Component::Known<SpritesContainerSetter> setter;
const Component::Known<SpritesContainerSetterItem> item;
}  // namespace

void SpritesContainerSetter::OnStart() {
  isSet = false;
  if (gameConfig) CoWaitForConfig();
}

Routine SpritesContainerSetter::CoWaitForConfig() {
  const SlotAnimationConfig* config = nullptr;
  while (!(config = gameConfig->GetAnimationConfigByNameOrFirst(specialAnimationConfigName))) co_await NextFrame();
  for (auto* one : GetAllBelow<SpritesContainerSetterItem>()) one->SetSpritesContainerByGameConfig(*config);
  // Means that the pass is over, not that each item found its pictures: a failed one just logs.
  isSet = true;
}

void SpritesContainerSetterItem::SetSpritesContainerByGameConfig(const SlotAnimationConfig& animationConfig) {
  const SlotSpriteAnimation* found = animationConfig.GetAnimation(animationType, animationId);
  auto* animation = Get<FrameAnimation>();
  // A missing FrameAnimation ends in the same error as a missing sequence.
  if (found && found->Sequence && animation) return animation->SetSpritesContainer(found->Sequence);
  MQLogger::LogError(
      fmt::format("There is no animation sequence for type:'{0}' and id:'{1}' ", NameOf(animationType), animationId));
}

}  // namespace slots
