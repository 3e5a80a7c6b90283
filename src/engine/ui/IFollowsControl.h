#pragma once
#include "engine/Layers.h"

namespace engine {

// What stands below a button or another control, and looks different while that can't be used.
class IFollowsControl {
 public:
  virtual ~IFollowsControl() = default;
  virtual void OnInteractableChanged() = 0;  // `IsInteractable` of a control above says something else than before
};

}  // namespace engine
