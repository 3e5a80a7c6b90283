#pragma once
#include "core/Manager.h"
#include "services/device/IScreenOrientationController.h"

namespace services {

// What of the top panel must make room on a screen that stands upright; found in the registry.
class ITopPanelWidgets {
 public:
  virtual ~ITopPanelWidgets() = default;
  virtual void SetWidgetsActive(bool on) = 0;
};

class ScreenOrientationController : public Manager, public IScreenOrientationController {
 public:
  Orientation SetSavedGameScreenOrientation(GameName game) override;
  void SetPortraitOrientation(GameName game) override;
  void SetLandscapeOrientation(GameName game) override;
  void SaveGameScreenOrientation(GameName game, Orientation orientation) override;
  std::string GetGameScreenOrientation(GameName game) const override;
  bool CheckOrientationPopupEnabled() const override;
  void DisableOrientationPopup() override;

 private:
  std::set<GameName> gamesWithPortraitMode;  // shown upright now
};

}  // namespace services
