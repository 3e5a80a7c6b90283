#pragma once
#include "engine/scene/World.h"

// Frames, as quickly as answers come, until something has happened. False when it doesn't within two minutes: machines are busy.
inline bool RunUntil(engine::World& world, const std::function<bool()>& happened, float frame = 0.01f) {
  auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(120);
  while (!happened()) {
    if (std::chrono::steady_clock::now() > deadline) return false;
    world.Step(frame);
    std::this_thread::sleep_for(std::chrono::microseconds(200));
  }
  return true;
}
