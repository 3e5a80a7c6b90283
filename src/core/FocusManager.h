#pragma once
#include "core/Manager.h"

namespace core {

// Tells for how many seconds the player was away, also while the phone slept or its clock was set.
class FocusManager : public Manager {
 public:
  Event<float> OnGetFocusWithTime;

  void OnCreate() override;

 private:
  void OnFocusChanged(bool focus);
  double timeLossFocus = 0;
};

}  // namespace core
