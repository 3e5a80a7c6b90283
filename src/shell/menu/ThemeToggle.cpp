/*
 * Keeps a toggle and the colour theme in step in both directions. The theme manager is looked up
 * at each use, and where it or the toggle is missing, nothing happens.
 */
#include "core/ControllersManager.h"
#include "engine/ui/Toggle.h"
#include "services/theme/ColorThemeManager.h"

namespace shell {

// Beside a switch that is on at night.
class ThemeToggle : public Component {
 public:
  void OnStart() override {
    if (auto* toggle = Get<Toggle>()) toggle->Changed.Subscribe(this, &ThemeToggle::OnToggled);
    if (auto* themes = GetController<ColorThemeManager>()) themes->ColorThemeChange.Subscribe(this, &ThemeToggle::Show);
    Show();
  }

 private:
  void OnToggled(bool isNight) {
    if (auto* themes = GetController<ColorThemeManager>()) themes->ChangeTheme(isNight);
  }
  void Show() {
    auto* themes = GetController<ColorThemeManager>();
    // Set silently, because a Changed event from here would run OnToggled and ask for the theme
    // once more.
    if (auto* toggle = Get<Toggle>(); toggle && themes) toggle->SetOnSilently(themes->IsNightTheme());
  }
};

namespace {
const Component::Known<ThemeToggle> known;
}

}  // namespace shell
