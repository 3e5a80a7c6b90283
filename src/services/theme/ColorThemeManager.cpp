/*
 * Holds whether the night look is on and maps that to the theme of the market. The stored choice
 * is read at creation; from then on the flag in memory answers, and ChangeTheme keeps both in
 * step. Without a manager, Current reads the stored choice itself.
 */
#include "services/theme/ColorThemeManager.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Preview.h"

namespace services {
namespace {

const Component::Known<ColorThemeManager> known;
constexpr const char* prefsKey = "IS_NIGHT_THEME";
const Preview::Setting theme("theme", [](const std::string& name) {
  Preferences::Shared().Set(prefsKey, name == "night" ? 1 : 0);
});

bool Chosen() {
  return Preferences::Shared().GetInt(prefsKey, CountryContainer::Current().isNightThemeDefault ? 1 : 0) == 1;
}

const ColorTheme& ThemeOf(bool isNight) {
  // Static because a reference to it is returned when the market has no such theme.
  static const ColorTheme none;
  const CountryData& country = CountryContainer::Current();
  const auto& theme = isNight ? country.nightModeTheme : country.dayModeTheme;
  return theme ? *theme : none;
}

}  // namespace

void ColorThemeManager::OnCreate() { isNightTheme = Chosen(); }

const ColorTheme& ColorThemeManager::Theme() const { return ThemeOf(isNightTheme); }

const ColorTheme& ColorThemeManager::Current() {
  auto* manager = GetController<ColorThemeManager>();
  return manager ? manager->Theme() : ThemeOf(Chosen());
}

void ColorThemeManager::ChangeTheme(bool isNight) {
  // Set before the event is raised, since listeners such as Themed ask for the current theme at
  // once.
  isNightTheme = isNight;
  Preferences::Shared().Set(prefsKey, isNight ? 1 : 0);
  Preferences::Shared().Save();
  ColorThemeChange.Raise();
  Analytic::Send({"mq_color_theme_changed", {{"theme_type", isNight ? "night_theme" : "day_theme"}}});
}

}  // namespace services
