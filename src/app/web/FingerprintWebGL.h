#pragma once
#include <string>

#include "app/Layers.h"
#include "engine/scene/Component.h"

namespace app {

// What tells the device of a web build from others: a script of the page around it. Outside a page it is empty, a frame
// after it was asked for.
class FingerprintWebGL : public Component {
 public:
  void StartCollection();
  const std::string& CombinedFingerprint() const { return combinedFingerprint; }
  Event<std::string> FingerprintReady;

  static constexpr const char* prefsId = "device_id_new";
  static std::string Load(const std::string& key);
  static void Save(const std::string& key, const std::string& value);

 private:
  Routine Collect();
  std::string combinedFingerprint;
};

}  // namespace app
