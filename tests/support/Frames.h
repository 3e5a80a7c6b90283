#pragma once
#include <algorithm>
#include <chrono>
#include <cmath>
#include <functional>
#include <thread>

#include "engine/net/Http.h"
#include "engine/scene/World.h"

// For tests that play against a casino. While it owes an answer, time passes no faster than the casino's own: on a busy
// machine the client would else wait for minutes, and give up, before the casino has had its turn.
class PatientWorld : public engine::World {
 public:
  void Step(float seconds) {
    using namespace std::chrono;
    for (auto before = steady_clock::now(); seconds > 0 && IsOwed();) {
      std::this_thread::sleep_for(microseconds(300));
      auto now = steady_clock::now();
      float passed = std::min({seconds, duration<float>(now - std::exchange(before, now)).count(), 0.05f});
      World::Step(passed);
      timeout -= passed;
      seconds -= passed;
    }
    if (seconds > 0) World::Step(seconds);
  }
  void Run(float seconds, float frame = 1.0f / 60) {
    for (int left = static_cast<int>(std::ceil(seconds / frame)); left > 0; --left) Step(frame);
  }

 private:
  bool IsOwed() {
    if (engine::Http::Shared().InFlight() == 0) timeout = 10;
    else return timeout > 0;  // some answers never come
    return false;
  }
  float timeout = 10;
};

// Frames, as quickly as answers come, until something has happened. False when it doesn't within two minutes of the
// world's, and of ours: on a busy machine little happens in two of ours. Half a minute is enough for those in which no
// answer is on its way. The machine may also stand still for a while, which doesn't count.
template <class World> bool RunUntil(World& world, const std::function<bool()>& happened, float frame = 0.01f) {
  using namespace std::chrono;
  duration<double> waited{0}, idle{0}, played{0};
  for (auto before = steady_clock::now(); !happened();) {
    world.Step(frame);
    played += duration<double>(frame > 0 ? frame : 1);
    std::this_thread::sleep_for(microseconds(200));
    auto now = steady_clock::now();
    auto passed = std::min<duration<double>>(now - std::exchange(before, now), milliseconds(250));
    waited += passed;
    if (engine::Http::Shared().InFlight() == 0) idle += passed;
    if (played > seconds(120) && (waited > seconds(120) || idle > seconds(30))) return false;
  }
  return true;
}
