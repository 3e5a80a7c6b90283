#pragma once
#include <atomic>
#include <stop_token>
#include <thread>

#include "engine/Layers.h"

namespace engine {

// Whether the player has locked his screen, as his login session says (logind). Some locks take only the keyboard, and
// the window never hears of them. No GLib loop runs here, so a thread asks each second.
// Where nobody answers, it is off.
class ScreenLock {
 public:
  ScreenLock() : asking([this](const std::stop_token& end) { Ask(end); }) {}
  bool IsOn() const { return isOn; }

 private:
  void Ask(const std::stop_token& end);
  std::atomic<bool> isOn = false;
  std::jthread asking;
};

}  // namespace engine
