#pragma once
#include <functional>
#include <string>

#include "core/Manager.h"
#include "core/market/CountryData.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "features/sharing/Sharing.h"
#include "play/interfaces/SlotPopupInterfaces.h"
#include "services/popups/IPopup.h"

namespace features::sharing {

// The pictures that there are; a feature brings its own in "sharing": {"type": "Album", "content":
// "features/albums/Shared", "size": [1080, 1080]}. Without a size it is the screen's.
NAMED_ENUM(SharingDataType, BigWin = 0, Achievements = 1, Album = 2, Prediction = 3, Replay = 4)

// What is photographed: the root of a template, with a canvas that never shows. Ready once it has all it needs.
class SharingContent : public Component {
 public:
  bool IsInitialized = false;
  std::string ShareText, ShareTitle, ShareSubject;
};

// Shares a picture of a content, or a text.
class SharingManager : public Manager {
 public:
  SharingContent* InitializeSharingContent(SharingDataType type);  // fill it, then share
  void Share(ShareButtonTarget target);
  // Returns what `NativeShareHelper::Share` does.
  static IPopup* ShareTextOnly(const std::string& title, const std::string& text, const std::string& subject);

 private:
  Routine CoShare();
  void Clear();
  Ref<SharingContent> shareContent;
  Vec2 size;
  Routine sharing;
  float timeout = field("timeout", 10.0f);  // seconds for a content to become ready
};

// A button that shares; not there in a market without that way.
class SharingButton : public Component {
 public:
  void OnStart() override;

 protected:
  std::function<void(ShareButtonTarget)> shareClickCallback;

 private:
  void OnClick();
  ShareButtonTarget target = field("target", ShareButtonTarget::DevicesNative);
};

// One that is there while there is something to share. Beside a CanvasGroup.
class ContentSharingButton : public SharingButton {
 public:
  void Show(std::function<void(ShareButtonTarget)> callback);
  void Hide();
};

// On the big win: slides in for a few seconds. "shown": places across the screen.
class BigWinSharingButton : public SharingButton, public IBigWinSharingButton {
 public:
  void OnStart() override;
  void Show(std::function<void(ShareButtonTarget)> callback) override;
  void Hide() override;
  bool ShareButtonIsShowing() const override { return isShowing; }

 private:
  Routine CoShow(float seconds);
  Ref<CanvasGroup> group = field("group");
  float hidden = field("hidden", 150.0f), shown = field("shown", -93.0f);
  bool isShowing = false;
  Routine showing;
};

// Makes a picture of a big win or a prediction, with the player's code for friends.
class BigWinSharing : public Manager, public IBigWinSharing, public IPredictionSharing {
 public:
  void ShareBigWin(Decimal win, ShareButtonTarget target) override;
  void SharePrediction(const std::string& picture, const std::string& prediction, ShareButtonTarget target) override;
};

}  // namespace features::sharing
