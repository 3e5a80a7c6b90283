#include "engine/device/AppLifecycle.h"

#include <SDL.h>

#include "engine/files/Preferences.h"
#include "engine/sound/Mixer.h"

namespace engine {

AppLifecycle& AppLifecycle::Shared() {
  static AppLifecycle& shared = *new AppLifecycle;
  return shared;
}

void AppLifecycle::SetFocus(bool on) {
  hasWindow = on;
  TellFocus();
}

void AppLifecycle::SetLocked(bool on) {
  locked = on;
  TellFocus();
}

void AppLifecycle::TellFocus() {
  const bool now = hasWindow && !locked;
  if (std::exchange(focus, now) != now) FocusChanged.Raise(now);
}

void AppLifecycle::Wake(double seconds) {
  if (!focus) return;
  slept = seconds;
  SetFocus(false);
  slept = 0;
  SetFocus(true);
}

void AppLifecycle::SetPaused(bool on) {
  if (std::exchange(paused, on) == on) return;
  Mixer::Shared().SetPaused(on);
  Paused.Raise(on);
  if (on) Preferences::Shared().Save();  // a phone may end a paused app without a word
}

void AppLifecycle::RaiseQuit() {
  if (std::exchange(quitting, true)) return;
  Quit.Raise();
  Preferences::Shared().Save();
}

void AppLifecycle::Take(const SDL_Event& event) {
  if (event.type == SDL_QUIT) return RaiseQuit();
  if (event.type != SDL_WINDOWEVENT) return;
  switch (event.window.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return SetFocus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      return SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
      return SetPaused(false);
    default:
      return;
  }
}

}  // namespace engine
