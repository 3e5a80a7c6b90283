#pragma once
#include "engine/base/Event.h"

namespace services {

// Hears that the player changed how much may move and blur.
class IBlurController {
 public:
  virtual ~IBlurController() = default;

  Event<bool> UpdateBlur;
};

}  // namespace services
