/*
 * Answers to the preview name gallery/features: it loads the scene widgets/features and, 0.05
 * after that has loaded, fills its widgets with fixed sample values. Any other name is turned down
 * with false.
 */
#include "core/time/ServerClock.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Preview.h"
#include "features/developer/Developer.h"
#include "features/vip/spare/ProgressElements.h"
#include "features/wheels/spare/FortuneWheel.h"
#include "shell/timers/BasicCountdownTimer.h"

// Small things of features, filled as a page would: ./look gallery/features.
namespace features::developer {
namespace {

// Gives the first one found, or null. Fill uses the result unchecked, so the scene must hold each
// widget it names.
template <class T> T* Only() {
  auto all = World::Current().FindAll<T>();
  return all.empty() ? nullptr : all.front();
}

void Fill() {
  auto* ring = Only<vip::CircleProgressBarRotator>();
  ring->SetProgressDay(30, 21);
  ring->SetProgressBetSum(1000, 640);
  // i counts across the loop: the first three steps see 0, 1 and 2 and are lit, the fourth sees 3
  // and is not.
  for (int i = 0; auto* step : World::Current().FindAll<vip::CircleSliderItem>()) step->SetActive(i++ < 3);
  Only<vip::LinearProgressBar>()->SetProgress(0.75f);
  Only<wheels::SectorSecretWheel>()->PlayAnimation(true, 1);
  auto* wait = Only<BasicCountdownTimer>();
  wait->Init(ServerNow().AddSeconds(47000));
  wait->StartCountdown();
}

const Preview::Known gallery("feature gallery", [](const std::string& name) {
  if (name != "gallery/features") return false;
  // Subscribed before the load starts, so the handler is in place whenever it ends.
  World::Current().SceneLoaded.Subscribe(&World::Current(), [](const std::string& scene) {
    if (scene == "widgets/features") CallLater(&World::Current(), 0.05f, Fill);
  });
  World::Current().LoadScene("widgets/features");
  return true;
});

}  // namespace
}  // namespace features::developer
