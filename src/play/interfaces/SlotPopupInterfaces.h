#pragma once
#include <functional>
#include <string>

#include "core/names/ShareButtonTarget.h"
#include "engine/base/Decimal.h"
#include "play/records/VoiceTriggerResult.h"

namespace engine {
class Button;
}

// Interfaces between the popups of a slot and features. Each of them may be absent.
namespace play {

// A button below the popup that opens or closes a feature. It offers to play the feature at normal speed.
class ITurboGameAbTestPopupController {
 public:
  virtual ~ITurboGameAbTestPopupController() = default;
  virtual bool IsUserSelectedSpeed() const = 0;
  virtual Button* SpeedButton() const = 0;     // also closes the popup; may be nullptr
  virtual void UpdateAbTestActiveState() = 0;  // call it when the popup has closed
};

// A popup that the player can close by voice.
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

// Shares what a fortune teller has said, with a picture.
class IPredictionSharing {
 public:
  virtual ~IPredictionSharing() = default;
  virtual void SharePrediction(const std::string& picture, const std::string& prediction, ShareButtonTarget target) = 0;
};

}  // namespace play
