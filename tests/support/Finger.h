#pragma once
#include <functional>
#include <string>

#include "engine/ui/Graphic.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"

// For tests that tap what a player taps. Lets frames pass until nothing covers it, and it takes taps; false if that
// doesn't come within so many seconds.
template <class World>
bool ComesInReach(World& world, const std::function<const engine::Object*()>& wanted, float patience = 2,
                  float frame = 1.0f / 30) {
  for (; patience > 0 && !IsInReach(wanted()); patience -= frame) world.Step(frame);
  return IsInReach(wanted());
}
// For the words of a test that fails: what a tap on its centre would reach now.
inline std::string LiesOver(const engine::Object* object) {
  const engine::Graphic* top = engine::Stage::Current().At(object->WorldCenter());
  return top ? top->Host()->Path() : "nothing";
}
