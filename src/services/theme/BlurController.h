#pragma once
#include "core/Manager.h"
#include "engine/base/Event.h"

namespace services {

// Whether what lies behind popups may be blurred: as the market wishes, and never on a weak phone.
class BlurController : public Manager {
 public:
  bool IsBlurAvailable() const;
  Event<bool> UpdateBlur;
};

}  // namespace services
