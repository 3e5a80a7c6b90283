#pragma once
#include "engine/net/Http.h"
#include "engine/scene/World.h"

// Runs frames, and the network with them, until something has happened. False when it doesn't within ten seconds.
inline bool RunUntil(engine::World& world, const std::function<bool()>& happened) {
  auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
  while (!happened()) {
    if (std::chrono::steady_clock::now() > deadline) return false;
    world.Step(0.01f);
    engine::Http::Shared().Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}
