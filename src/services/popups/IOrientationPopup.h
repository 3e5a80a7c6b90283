#pragma once
#include "engine/Layers.h"

namespace services {

// The popup that asks how a game is to be held also asks whether to remember the answer.
class IOrientationPopup {
 public:
  virtual ~IOrientationPopup() = default;
  virtual void EnableToggle(bool on) = 0;
  virtual bool IsToggleOn() const = 0;
  virtual void SetToggle(bool on) = 0;
};

}  // namespace services
