#pragma once
#include "core/Manager.h"
#include "services/theme/IColorThemeManager.h"

namespace services {

// Day or night: the player's choice on this device, else what is usual in the market.
class ColorThemeManager : public Manager, public IColorThemeManager {
 public:
  const core::ColorTheme& Theme() const override;
  bool IsNightTheme() const { return isNightTheme; }
  void ChangeTheme(bool isNight);  // announced also when nothing changes
  void VoiceTriggerToggleTheme() { ChangeTheme(!isNightTheme); }

  static const core::ColorTheme& Current();  // of the registered manager; without one, what it would begin with

  void OnCreate() override;

 private:
  bool isNightTheme = false;
};

}  // namespace services
