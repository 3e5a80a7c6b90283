#pragma once
#include <chrono>
#include <memory>
#include <optional>

#include "app/Layers.h"
#include "engine/base/Ref.h"
#include "engine/device/ScreenLock.h"
#include "engine/device/SleepWatch.h"

struct SDL_WindowEvent;

namespace app {

// Whether the player is at his computer, and has this window before him. Tells AppLifecycle what sends no event.
class Presence : public Owner {
 public:
  Presence();
  void Look();  // once a frame, for a locked screen and a closed lid
  void Take(const SDL_WindowEvent& event);
  // Whether a click at this time, in milliseconds as events count them, gives the window its focus.
  bool BringsForward(uint32_t clickedAt) const;
  // Whether a key that goes down at this time may be one that he held as another window went: it only repeats here.
  bool MayBeHeld(uint32_t pressedAt) const;
  double HiddenFor() const;  // seconds for which the window has been minimised

 private:
  using Clock = std::chrono::steady_clock;
  std::unique_ptr<ScreenLock> lock;
  SleepWatch sleep;
  Clock::time_point seen = Clock::now();  // by him, for the last time
  bool isBehind = false;                  // another window has the focus
  std::optional<uint32_t> focusedAt;      // milliseconds, as above
};

}  // namespace app
