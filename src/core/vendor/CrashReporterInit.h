#pragma once
#include "engine/scene/Component.h"

namespace core {

// Starts the vendor's crash reporter where there is one.
class CrashReporterInit : public Component {
 public:
  Event<bool> VendorSupportStatusChange;  // whether the vendor's library can be used

  void OnStart() override;

 private:
  void CheckAndFixDependencies();
};

}  // namespace core
