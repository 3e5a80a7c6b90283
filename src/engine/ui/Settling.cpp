#include "engine/ui/Settling.h"

#include <algorithm>

#include "engine/ui/Selectable.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {
const Component::Known<Settling> known;
}  // namespace

void Settling::OnEnable() {
  came = Time().real;
  since = std::max(since, came);  // later: taps go on
  before = Touch::Current().Last();
}

bool Settling::IsRow(Vec2 tap) const {
  constexpr float finger = 40;
  constexpr double seen = 3;  // seconds: who still taps then, however evenly, means what stands there
  return since - before.time < betweenTaps && (tap - before.place).Length() < finger &&
         Time().real - Stage::Current().FirstSeen(came) < seen;
}

bool Settling::Holds(const Object* object, Vec2 tap) {
  for (; object; object = object->Parent()) {
    const auto* one = object->Get<Settling>();
    if (!one) continue;
    const float pause = one->IsRow(tap) ? std::max(one->seconds, one->betweenTaps) : one->seconds;
    if (!object->IsShown() || Time().real - Stage::Current().FirstSeen(one->since) < pause) return true;
  }
  return false;
}

bool Settling::Holds(const Object* object) { return object && Holds(object, object->WorldCenter()); }

bool Settling::TakeTap(const Object* object, Vec2 tap) {
  constexpr float again = 0.35f;
  if (!Holds(object, tap)) return false;
  for (; object; object = object->Parent())
    if (auto* one = object->Get<Settling>(); one && one->untilStill) {
      one->since = std::max(one->since, Time().real + again - one->seconds);
      one->before = {tap, Time().real};
    }
  return true;
}

bool IsInReach(const Object* object) {
  Graphic* top = object ? Stage::Current().At(object->WorldCenter()) : nullptr;
  if (!top || !(top->Host()->IsBelow(object) || object->IsBelow(top->Host()))) return false;
  auto* button = top->Host()->GetInParents<Selectable>();
  return !button || (button->IsInteractable() && !Settling::Holds(button->Host()));
}

}  // namespace engine
