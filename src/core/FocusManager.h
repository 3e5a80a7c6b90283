#pragma once
#include "core/Manager.h"
#include "engine/base/DateTime.h"

namespace core {

// Tells for how many seconds the player was away.
class FocusManager : public Manager {
 public:
  Event<float> OnGetFocusWithTime;

  void OnCreate() override;

 private:
  void OnFocusChanged(bool focus);
  DateTime timeLossFocus = DateTime::UtcNow();
};

}  // namespace core
