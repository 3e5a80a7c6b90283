#include "shell/widgets/ThemeFollower.h"

#include "core/ControllersManager.h"
#include "services/theme/ColorThemeManager.h"

namespace shell {

void ThemeFollower::OnStart() {
  if (auto* themes = GetController<ColorThemeManager>())
    themes->ColorThemeChange.Subscribe(this, &ThemeFollower::OnTheme);
  OnTheme();
}

bool ThemeFollower::IsNight() const {
  auto* themes = GetController<ColorThemeManager>();
  return themes && themes->IsNightTheme();
}

}  // namespace shell
