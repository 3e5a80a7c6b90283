#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace play {

class OneNumberTimer;
class SettingInGamePopup;

// The base of lists and hints that the bet panel opens over the game. A tap anywhere else closes them.
class HudPopup : public Component {
 public:
  HudPopup();
  virtual void Init();  // call it when the game opens: closes it
  virtual void HidePanel();
  void SetShowHidePanel(bool active) {  // false closes it; true does nothing
    if (!active) HidePanel();
  }
  bool IsOpen() const { return isOpen; }

  Object* Beside() const;  // what takes the taps on anything else

 protected:
  void SetPanel(bool active);

 private:
  void EnableCatcher(bool on);

  Ref<CanvasGroup> panel = field("panel");
  Ref<Button> missClickButton = field("missClickButton");
  float durationShow = field("durationShow", 0.1f);
  float startSizePanel = field("startSizePanel", 0.3f), startAlphaPanel = field("startAlphaPanel", 0.3f);
  Sequence showHideTween;
  bool isOpen = false;
};

// Counts down the pause before automatic spins go on, until the game page hides it. Or it says that they have ended.
class AutospinsContinueTooltip : public HudPopup {
 public:
  void ShowPanel(float seconds);
  void ShowEnd();

 private:
  void Say(const char* term);
  Ref<Text> title = field("title");
  Ref<OneNumberTimer> timer = field("timer");
};

// A list that a button of the bet panel opens and closes.
class ShowHideSelectPanel : public HudPopup {
 public:
  void Init() override;

 private:
  void Toggle() { SetPanel(!IsOpen()); }
  Ref<Button> mainButton = field("mainButton");
};

class ShowHideSettingsPanel : public ShowHideSelectPanel {
 public:
  void Init() override;

  Event<bool> FullAnimationChanged;

 private:
  Ref<SettingInGamePopup> settingInGamePopup = field("settingInGamePopup");
};

// Whether the panel of this game has a list open: settings, speeds, or automatic spins.
bool HasOpenList(const Object* game);

}  // namespace play
