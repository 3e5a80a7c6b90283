#pragma once
#include "core/names/GameName.h"
#include "engine/device/Display.h"

namespace services {

// Turns the screen for games that can stand upright, and remembers what the player chose for each.
class IScreenOrientationController {
 public:
  virtual ~IScreenOrientationController() = default;
  virtual Orientation SetSavedGameScreenOrientation(GameName game) = 0;  // what it is now
  virtual void SetPortraitOrientation(GameName game) = 0;
  virtual void SetLandscapeOrientation(GameName game) = 0;
  virtual void SaveGameScreenOrientation(GameName game, Orientation orientation) = 0;
  virtual std::string GetGameScreenOrientation(GameName game) const = 0;  // "Portrait" or empty
  virtual bool CheckOrientationPopupEnabled() const = 0;                  // not declined today
  virtual void DisableOrientationPopup() = 0;                             // for today
};

}  // namespace services
