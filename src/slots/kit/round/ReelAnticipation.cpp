#include "slots/kit/round/ReelAnticipation.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"

namespace slots {
namespace {
const Component::Known<ReelAnticipation> known;
constexpr float runTime = 0.7f;
}  // namespace

void ReelAnticipation::Show(bool on) {
  if (isActive == on) return;
  isActive = on;
  if (canvasGroup) FadeAnew(canvasGroup, on ? 1 : 0, fadeDuration);
  Run(on);
}

// The glow is only built when the reel spins longer for the first time, as on many boards that never happens.
void ReelAnticipation::Run(bool on) {
  if (!canvasGroup || (!on && !run)) return;
  if (!run) run = Template("slots/AnticipationLight").Build(canvasGroup->Host());
  Object* streak = run->NeedChild("Streak");
  auto* sparks = run->NeedBelow<Particles>();
  KillTweens(this);
  if (!on) return sparks->Stop();
  const Vec2 size = canvasGroup->Host()->Size();
  sparks->SetShape({}, size * 0.8f);
  sparks->Play();
  streak->SetSize({size.x * 1.3f, size.x});
  TweenValue(this, 0, 1, runTime, [streak = Ref(streak)](float way) {
    if (!streak) return;
    streak->SetAnchors({0.5f, way}, {0.5f, way});
    streak->Need<Image>()->SetAlpha(std::sin(way * std::numbers::pi_v<float>));
  }).SetLoops(-1);
}

}  // namespace slots
