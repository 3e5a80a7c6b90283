#pragma once
#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

namespace core {

// Tells for how many seconds the player was away.
class FocusManager : public Component {
 public:
  Event<float> OnGetFocusWithTime;

  void OnCreate() override;

 private:
  void OnFocusChanged(bool focus);
  DateTime timeLossFocus = DateTime::UtcNow();
};

}  // namespace core
