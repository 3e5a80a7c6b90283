/*
 * Measures how things on the screen are pushed, from the acceleration sensor or else from the
 * window's movement. `Now` looks for a sensor at its first call only.
 */
#include "engine/device/Tilt.h"

#include <SDL.h>

#include <utility>

namespace engine {
namespace {
constexpr float earth = 9.81f;
constexpr float shake = 9'000;  // pixels a second, each second, that count as one g
}  // namespace

Tilt& Tilt::Shared() {
  static Tilt& shared = *new Tilt;
  return shared;
}

Tilt::Push Tilt::Now() {
  if (held) return *held;
  if (!std::exchange(isOpen, true) && SDL_InitSubSystem(SDL_INIT_SENSOR) == 0)
    for (int i = 0; i < SDL_NumSensors() && !sensor; ++i)
      if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) sensor = SDL_SensorOpen(i);
  if (!sensor) return OfWindow();
  float read[3] = {};  // of what holds the device up
  SDL_SensorUpdate();
  SDL_SensorGetData(static_cast<SDL_Sensor*>(sensor), read, 3);
  // Turned round: lying on its back the device reads about 9.81 on z, which gives -1, away from
  // the player.
  return {-read[0] / earth, -read[1] / earth, -read[2] / earth};
}

// Things stay behind when it moves.
Tilt::Push Tilt::OfWindow() {
  SDL_Window* window = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GL_GetCurrentWindow() : nullptr;
  uint64_t now = SDL_GetTicks64(), passed = now - std::exchange(seen, now);
  if (!window || passed == 0) return {};
  int x = 0, y = 0;
  SDL_GetWindowPosition(window, &x, &y);
  Vec2 here{static_cast<float>(x), static_cast<float>(y)};
  float seconds = static_cast<float>(passed) / 1000;
  // Old speed minus new: from 0 to 900 pixels a second within 0.1 s gives -1 g.
  Vec2 speed = (here - std::exchange(place, here)) * (1 / seconds),
       push = (std::exchange(way, speed) - speed) * (1 / seconds / shake);
  // After a long gap the speed is stale, but place and speed are renewed for the next call.
  return passed > 200 ? Push{} : Push{push.x, 0, push.y};
}

}  // namespace engine
