#include "services/device/ScreenOrientationController.h"

#include "core/ControllersManager.h"
#include "engine/base/Culture.h"
#include "engine/base/DateTime.h"
#include "engine/files/Preferences.h"

namespace services {
namespace {

const Component::Known<ScreenOrientationController> known;

constexpr std::string_view keyOrientationPopupDisableDate = "OrientationPopupDisabled";

std::string KeyOf(GameName game) { return "Orientation_" + NameOf(game); }
std::string Today() { return DateTime::Today().Text(Culture::Device().shortDate); }

void ShowWidgets(bool on) {
  if (auto* topPanel = GetController<ITopPanelWidgets>()) topPanel->SetWidgetsActive(on);
}

}  // namespace

void ScreenOrientationController::SaveGameScreenOrientation(GameName game, Orientation orientation) {
  Preferences::Shared().Set(KeyOf(game), static_cast<int>(orientation));
  Preferences::Shared().Save();
}

Orientation ScreenOrientationController::SetSavedGameScreenOrientation(GameName game) {
  if (Preferences::Shared().GetInt(KeyOf(game)) == static_cast<int>(Orientation::Portrait)) {
    SetPortraitOrientation(game);
    return Orientation::Portrait;
  }
  Orientation now = Display::Shared().GetOrientation();
  if (now != Orientation::LandscapeLeft && now != Orientation::LandscapeRight) SetLandscapeOrientation(game);
  return Orientation::LandscapeLeft;
}

void ScreenOrientationController::SetPortraitOrientation(GameName game) {
  Display::Shared().SetOrientation(Orientation::Portrait);
  gamesWithPortraitMode.insert(game);
  ShowWidgets(false);
}

void ScreenOrientationController::SetLandscapeOrientation(GameName game) {
  Display::Shared().SetOrientation(Orientation::LandscapeLeft);
  Display::Shared().SetOrientation(Orientation::Auto);
  gamesWithPortraitMode.erase(game);
  ShowWidgets(true);
}

std::string ScreenOrientationController::GetGameScreenOrientation(GameName game) const {
  return gamesWithPortraitMode.contains(game) ? "Portrait" : "";
}

void ScreenOrientationController::DisableOrientationPopup() {
  Preferences::Shared().Set(keyOrientationPopupDisableDate, Today());
  Preferences::Shared().Save();
}

bool ScreenOrientationController::CheckOrientationPopupEnabled() const {
  return Preferences::Shared().GetText(keyOrientationPopupDisableDate) != Today();
}

}  // namespace services
