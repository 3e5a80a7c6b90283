/*
 * Fades a canvas group in and starts its frame animation from the beginning when activated, and
 * fades out and pauses when deactivated.
 */
#include "slots/spare/SlotSpriteAnticipationAnimation.h"

namespace slots {
namespace {
const Component::Known<SlotSpriteAnticipationAnimation> known;
}

void SlotSpriteAnticipationAnimation::Activate(const Param&) {
  isActive = true;
  Fade(1);
  if (frameAnimation) frameAnimation->PlayAnimation(true, false);
}

void SlotSpriteAnticipationAnimation::Deactivate() {
  isActive = false;
  Fade(0);
  if (frameAnimation) frameAnimation->PauseAnimation();
}

void SlotSpriteAnticipationAnimation::Fade(float alpha) {
  if (!canvasGroup) return;
  // A fade still under way would pull alpha away from the new target.
  KillTweens(canvasGroup);
  if (canvasGroup->GetAlpha() != alpha) FadeTo(canvasGroup, alpha, fadeDuration);
}

}  // namespace slots
