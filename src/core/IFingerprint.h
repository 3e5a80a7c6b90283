#pragma once
#include <string>

#include "core/ControllersManager.h"

namespace core {

// Keeps the identifier by which the casino recognises this device.
class IFingerprint {
 public:
  virtual ~IFingerprint() = default;
  virtual const std::string& FingerPrint() const = 0;  // empty until it was collected
};

inline std::string CurrentFingerprint() {
  auto* device = GetController<IFingerprint>();
  return device ? device->FingerPrint() : "";
}

}  // namespace core
