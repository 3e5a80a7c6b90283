#pragma once
#include <functional>
#include <string>

#include "core/names/ShareButtonTarget.h"
#include "engine/base/Decimal.h"
#include "play/records/VoiceTriggerResult.h"

namespace engine {
class Button;
}

// What the popups of a slot and features around them know of one another. Each may be absent.
namespace play {

// Below a popup that opens or closes a feature: it may offer to play that at normal speed.
class ITurboGameAbTestPopupController {
 public:
  virtual ~ITurboGameAbTestPopupController() = default;
  virtual bool IsUserSelectedSpeed() const = 0;
  virtual Button* SpeedButton() const = 0;     // closes the popup too; may be absent
  virtual void UpdateAbTestActiveState() = 0;  // the popup has closed
};

// A popup that the player's voice can close.
class IVoiceContinuablePopup {
 public:
  virtual ~IVoiceContinuablePopup() = default;
  virtual bool TryVoiceContinue(VoiceAction action, VoiceTriggerResult& result) = 0;
};

// Offers to share a big win. It may refuse to show.
class IBigWinSharingButton {
 public:
  virtual ~IBigWinSharingButton() = default;
  virtual void Show(std::function<void(ShareButtonTarget)> callback) = 0;
  virtual void Hide() = 0;
  virtual bool ShareButtonIsShowing() const = 0;
};

// Makes a picture of a big win and shares it.
class IBigWinSharing {
 public:
  virtual ~IBigWinSharing() = default;
  virtual void ShareBigWin(Decimal win, ShareButtonTarget target) = 0;
};

// The same for what a fortune teller has said, with a picture by its name.
class IPredictionSharing {
 public:
  virtual ~IPredictionSharing() = default;
  virtual void SharePrediction(const std::string& picture, const std::string& prediction, ShareButtonTarget target) = 0;
};

}  // namespace play
