#pragma once
#include <map>
#include <optional>
#include <string>

#include "core/Manager.h"

namespace services {

// Says whether a slot's popup closes by itself, and after how long. A feature may force one answer for all of them.
class OverrideAutoSpinPopupManager : public Manager {
 public:
  struct AutoHide {
    bool closes;
    float after;
  };

  void RegisterDefaultValue(const std::string& name, bool autoHide);  // the first one of a name counts
  void DeleteDefaultValue(const std::string& name) { defaultValuesAutoHide.erase(name); }
  AutoHide GetValueAutoHide(const std::string& name, float duration) const;
  void RegisterOverride(bool value);
  void StopOverride();

 private:
  static constexpr float defaultValueDuration = 1;
  std::map<std::string, bool> defaultValuesAutoHide;
  std::optional<bool> valueOverride;
};

}  // namespace services
