#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
}  // namespace engine

namespace play {

class OneNumberTimer;
class SettingInGamePopup;

// The base of what opens over the game from the bet panel. A tap anywhere else closes it.
class HudPopup : public Component {
 public:
  HudPopup();
  virtual void Init();  // closed
  virtual void HidePanel();
  void SetShowHidePanel(bool active) {  // it only closes it
    if (!active) HidePanel();
  }
  bool IsOpen() const { return isOpen; }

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

class ShowHideHudTooltip : public HudPopup {
 public:
  virtual void ShowPanel(float seconds) { SetPanel(true); }
};

// Counts down the pause in which automatic spins wait after free spins. The game page hides it.
class AutospinsContinueTooltip : public ShowHideHudTooltip {
 public:
  void ShowPanel(float seconds) override;

 private:
  Ref<OneNumberTimer> timer = field("timer");
};

// Opens and closes by a button of the bet panel.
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

  Event<bool> OnChangeFullAnimation;

 private:
  Ref<SettingInGamePopup> settingInGamePopup = field("settingInGamePopup");
};

}  // namespace play
