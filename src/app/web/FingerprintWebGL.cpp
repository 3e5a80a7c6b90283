/*
 * Answers a request for the device's fingerprint through FingerprintReady a frame later, with an
 * empty text, and keeps texts by key in the preferences.
 */
#include "app/web/FingerprintWebGL.h"

#include "engine/files/Preferences.h"

namespace app {
namespace {

const Component::Known<FingerprintWebGL> known;

}  // namespace

void FingerprintWebGL::StartCollection() { Collect(); }

Routine FingerprintWebGL::Collect() {
  combinedFingerprint.clear();
  // The wait lets a caller subscribe right after StartCollection and still hear the answer.
  co_await NextFrame();
  MQLogger::Log("Fingerprint: " + combinedFingerprint);
  FingerprintReady.Raise(combinedFingerprint);
}

std::string FingerprintWebGL::Load(const std::string& key) { return Preferences::Shared().GetText(key); }

void FingerprintWebGL::Save(const std::string& key, const std::string& value) {
  Preferences::Shared().Set(key, value);
  Preferences::Shared().Save();
}

}  // namespace app
