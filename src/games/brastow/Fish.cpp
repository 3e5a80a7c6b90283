#include "games/brastow/Fish.h"

#include "engine/base/Random.h"
#include "engine/ui/Particles.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::brastow {
namespace {
const Component::Known<Fish> known("BrastowFish");
}

// Draws the fish's next place: any but the one where it is.
Vec2 Fish::NextPlace() {
  size_t far = static_cast<size_t>(Random::Shared().Next(1, static_cast<int>(path.size())));
  return path[at = (at + far) % path.size()];
}

Routine Fish::CoSwim() {
  if (path.empty()) co_return;
  Host()->SetPosition(path.front());
  for (;;) {
    Vec2 place = NextPlace();
    Host()->SetScale(Vec2{place.x > Host()->Rect().position.x ? -1.0f : 1.0f, 1});
    co_await MoveTo(Host(), place, Random::Shared().Range(minDuration, maxDuration)).SetEase(Ease::InOutSine);
    if (place.y > playPosY) {
      if (auto* bubbles = GetBelow<Particles>()) bubbles->Play();
      if (auto* view = GetInParents<slots::LineSlotView>()) view->PlaySound("Bubbles");
    }
    co_await Seconds(Random::Shared().Range(minWaitTime, maxWaitTime));
  }
}

}  // namespace games::brastow
