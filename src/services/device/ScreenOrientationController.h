#pragma once
#include <set>
#include <string>

#include "core/Manager.h"
#include "core/Names.h"
#include "engine/device/Display.h"

namespace services {

// What of the top panel must make room on a screen that stands upright.
class ITopPanelWidgets {
 public:
  virtual ~ITopPanelWidgets() = default;
  virtual void SetWidgetsActive(bool on) = 0;
};

// Turns the screen for games that can stand upright, and remembers what the player chose for each.
class ScreenOrientationController : public Manager {
 public:
  Orientation SetSavedGameScreenOrientation(GameName game);  // what it is now
  void SetPortraitOrientation(GameName game);
  void SetLandscapeOrientation(GameName game);
  void SaveGameScreenOrientation(GameName game, Orientation orientation);
  std::string GetGameScreenOrientation(GameName game) const;  // "Portrait" or empty
  bool CheckOrientationPopupEnabled() const;                  // not declined today
  void DisableOrientationPopup();                             // for today

 private:
  std::set<GameName> gamesWithPortraitMode;  // shown upright now
};

}  // namespace services
