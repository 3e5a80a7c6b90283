#pragma once
#include "core/Manager.h"

namespace core {

// Tells for how many seconds the player was away, also while the phone slept or its clock was set.
class FocusManager : public Manager {
 public:
  Event<float> FocusRegained;
  // In seconds, and never set back: it goes on while the phone sleeps. Tests put another in its place.
  static double (*Clock)();

  void OnCreate() override;

 private:
  void OnFocusChanged(bool focus);
  double timeLossFocus = 0;
};

}  // namespace core
