#include "app/Presence.h"

#include <SDL.h>

#include "engine/device/AppLifecycle.h"

namespace app {

// The screen stays awake while he plays. Left alone behind another window it locks: his money is open here.
Presence::Presence() {
  SDL_DisableScreenSaver();
  AppLifecycle::Shared().FocusChanged.Subscribe(
      this, [](bool focus) { focus ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); });
}

void Presence::Look() {
  AppLifecycle& notices = AppLifecycle::Shared();
  if (!notices.IsPaused()) seen = Clock::now();
  if (!lock) lock = std::make_unique<ScreenLock>();
  notices.SetLocked(lock->IsOn());
  if (const double slept = sleep.Look(); slept >= 1) notices.Wake(slept);
}

void Presence::Take(const SDL_WindowEvent& event) {
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) isBehind = true;
  if (event.event != SDL_WINDOWEVENT_FOCUS_GAINED) return;
  isBehind = false;
  focusedAt = event.timestamp;
}

// Some desktops hand on the click before the focus. Whether the screen counts as locked doesn't matter: he couldn't
// click here if it were.
bool Presence::BringsForward(uint32_t clickedAt) const {
  constexpr uint32_t sameMoment = 100;  // milliseconds
  return isBehind || (focusedAt && clickedAt - *focusedAt < sameMoment);
}

// The first repetition may come so late. To SDL it is a new key.
bool Presence::MayBeHeld(uint32_t pressedAt) const {
  constexpr uint32_t longestDelay = 700;  // milliseconds
  return focusedAt && pressedAt - *focusedAt < longestDelay;
}

double Presence::HiddenFor() const { return std::chrono::duration<double>(Clock::now() - seen).count(); }

}  // namespace app
