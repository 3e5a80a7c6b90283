#pragma once
#include <string>

#include "core/Manager.h"

namespace services {

// Asks the phone once by what the casino recognises it.
class FingerprintUtil : public Manager {
 public:
  const std::string& Fingerprint() const { return fingerprint; }
  bool IsCollected() const { return isCollected; }  // or there is none
  Event<std::string> FingerprintCollected;

  void OnStart() override;

 private:
  std::string fingerprint;
  bool isCollected = false;
};

}  // namespace services
