#pragma once
#include "core/Manager.h"
#include "services/theme/IBlurController.h"

namespace services {

// Whether what lies behind popups may be blurred: as the market wishes, and never on a weak phone.
class BlurController : public Manager, public IBlurController {
 public:
  bool IsBlurAvailable() const { return isBlurAvailableInCountry; }

  void OnStart() override;

 private:
  bool isBlurAvailableInCountry = false;
};

}  // namespace services
