#pragma once
#include "engine/base/Event.h"

union SDL_Event;

namespace engine {

// What happens to the app as a whole. The window loop hands over its events; tests call the operations.
class AppLifecycle : public Owner {
 public:
  static AppLifecycle& Shared();

  Event<bool> FocusChanged;  // true: the player is back
  Event<bool> Paused;        // true: minimised; nothing is drawn until false
  Event<> Quit;              // raised once, before anything is taken down

  bool HasFocus() const { return focus; }
  bool IsPaused() const { return paused; }
  bool IsQuitting() const { return quitting; }

  void Begin() {
    focus = true;
    paused = false;
    quitting = false;
  }  // a window opens
  void SetFocus(bool on);
  void SetPaused(bool on);
  void RaiseQuit();
  void Take(const SDL_Event& event);

 private:
  bool focus = true, paused = false, quitting = false;
};

}  // namespace engine
