#pragma once
#include "core/names/ShareButtonTarget.h"
#include "play/records/VoiceTriggerResult.h"

// What the popups of a slot and features around them know of one another. Each may be absent.
namespace play {

// Offers to play on faster, on a popup's second button.
class ITurboGameAbTestPopupController {
 public:
  virtual ~ITurboGameAbTestPopupController() = default;
  virtual bool IsUserSelectedSpeed() const = 0;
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
  virtual void ShareBigWin(double win, ShareButtonTarget target) = 0;
};

}  // namespace play
