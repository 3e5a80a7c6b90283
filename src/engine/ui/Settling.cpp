#include "engine/ui/Settling.h"

#include "engine/ui/Selectable.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {
const Component::Known<Settling> known;
}  // namespace

bool Settling::Holds(const Object* object) {
  for (; object; object = object->Parent())
    if (auto* one = object->Get<Settling>();
        one && (!object->IsShown() || Time().real - Stage::Current().FirstSeen(one->since) < one->seconds))
      return true;
  return false;
}

bool Settling::TakeTap(const Object* object) {
  if (!Holds(object)) return false;
  for (; object; object = object->Parent())
    if (auto* one = object->Get<Settling>(); one && one->untilStill)
      one->since = std::max(one->since, Time().real + one->betweenTaps - one->seconds);
  return true;
}

bool IsInReach(const Object* object) {
  Graphic* top = object ? Stage::Current().At(object->WorldCenter()) : nullptr;
  if (!top || !(top->Host()->IsBelow(object) || object->IsBelow(top->Host()))) return false;
  auto* button = top->Host()->GetInParents<Selectable>();
  return !button || (button->IsInteractable() && !Settling::Holds(button->Host()));
}

}  // namespace engine
