/*
 * Judges whether a tap was meant for what stood in a place before. Restart stamps the time of the
 * change, Holds weighs a tap against it, and HoldsTap asks up the chain of parents, where a single
 * holder is enough.
 */
#include "engine/ui/Settling.h"

#include <algorithm>

#include "engine/ui/Selectable.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {
const Component::Known<Settling> known;

// Settles anew each time something has gone from above it: who taps twice meant that, not what it has uncovered.
struct SettlesBelow : Settling {
  void OnCreate() override { Uncovered.Subscribe(this, &SettlesBelow::Restart); }
};
const Component::Known<SettlesBelow> below;
}  // namespace

bool LastChange::Holds(Vec2 tap) const {
  const double seen = Stage::Current().FirstSeen(since), age = Time().real - seen;
  // Past `enough` seconds the allowed pause can only shrink: with `quick` at 0.35, a `betweenTaps`
  // of 1 becomes 0.35.
  return age < seconds ||
         Touch::Current().GoesOn(tap, seen + late, age < enough ? betweenTaps : std::min(betweenTaps, quick));
}

bool Settling::HoldsTap(const Object* object, Vec2 tap) {
  for (; object; object = object->Parent())
    if (const auto* one = object->Get<Settling>(); one && (!object->IsShown() || one->Holds(tap))) return true;
  return false;
}

bool IsInReach(const Object* object) {
  Graphic* top = object ? Stage::Current().At(object->WorldCenter()) : nullptr;
  if (!top || !(top->Host()->IsBelow(object) || object->IsBelow(top->Host()))) return false;
  auto* button = top->Host()->GetInParents<Selectable>();
  return !button || (button->IsInteractable() && !Settling::HoldsTap(button->Host()));
}

}  // namespace engine
