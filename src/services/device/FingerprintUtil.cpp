#include "services/device/FingerprintUtil.h"

#include "core/phone/Phone.h"

namespace services {

const Component::Known<FingerprintUtil> known;

void FingerprintUtil::OnStart() {
  fingerprint = Phone::Current().GetFingerprint();
  MQLogger::Log(fingerprint.empty() ? "There is no fingerprint of this device" : "The device's fingerprint is known");
  isCollected = true;
  FingerprintCollected.Raise(fingerprint);
}

}  // namespace services
