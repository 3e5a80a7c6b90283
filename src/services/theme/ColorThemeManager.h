#pragma once
#include "core/ColorTheme.h"
#include "core/Manager.h"
#include "engine/base/Event.h"

namespace services {

// Day or night: the player's choice on this device, else what is usual in the market.
class ColorThemeManager : public Manager {
 public:
  const core::ColorTheme& Theme() const;
  bool IsNightTheme() const { return isNightTheme; }
  void ChangeTheme(bool isNight);  // announced also when nothing changes
  void VoiceTriggerToggleTheme() { ChangeTheme(!isNightTheme); }

  static const core::ColorTheme& Current();  // of the registered manager; without one, what it would begin with

  void OnCreate() override;

  Event<> ColorThemeChange;

 private:
  bool isNightTheme = false;
};

}  // namespace services
