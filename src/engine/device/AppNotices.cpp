#include "engine/device/AppNotices.h"

#include <SDL.h>

#include "engine/files/Preferences.h"
#include "engine/sound/Mixer.h"

namespace engine {

AppNotices& AppNotices::Shared() {
  static AppNotices& shared = *new AppNotices;
  return shared;
}

void AppNotices::SetFocus(bool on) {
  if (std::exchange(focus, on) != on) FocusChanged.Raise(on);
}

void AppNotices::SetPaused(bool on) {
  if (std::exchange(paused, on) == on) return;
  Mixer::Shared().SetPaused(on);
  Paused.Raise(on);
  if (on) Preferences::Shared().Save();  // a phone may end a paused app without a word
}

void AppNotices::RaiseQuit() {
  if (std::exchange(quitting, true)) return;
  Quit.Raise();
  Preferences::Shared().Save();
}

void AppNotices::Take(const SDL_Event& event) {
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
