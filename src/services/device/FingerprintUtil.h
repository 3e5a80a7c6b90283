#pragma once
#include "engine/scene/Component.h"

namespace services {

// Asks the phone once by what the casino recognises it.
class FingerprintUtil : public Component {
 public:
  const std::string& Fingerprint() const { return fingerprint; }
  bool IsCollected() const { return isCollected; }  // or there is none
  Event<std::string> OnFingerprintCollected;

  void OnCreate() override;
  void OnStart() override;

 private:
  std::string fingerprint;
  bool isCollected = false;
};

}  // namespace services
