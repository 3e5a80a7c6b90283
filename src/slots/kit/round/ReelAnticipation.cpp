#include "slots/kit/round/ReelAnticipation.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<ReelAnticipation> known;
}

void ReelAnticipation::Show(bool on) {
  if (isActive == on) return;
  isActive = on;
  if (canvasGroup) FadeAnew(canvasGroup, on ? 1 : 0, fadeDuration);
  if (animator) animator->SetBool("isPlay", on);
  for (CanvasGroup* one : particlesDisablers)
    if (one) one->SetAlpha(on ? 1 : 0);
  for (Particles* one : particles)
    if (one) {
      if (on) one->Play();
      else one->Stop();
    }
}

}  // namespace slots
