#pragma once
#include "core/Manager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "shell/menu/LeftPanelButton.h"

namespace shell {

class SafeAreaHelper;

// Slides the side menu in over the page, and away again when anything in it or beside it is tapped.
class AnimatedMenu : public Manager {
 public:
  void ShowHideMenu();
  void Hide();
  void SetOnOffToggle(bool isEnable);  // the switch of day and night
  bool IsMenuShow() const { return isMenuShow; }

  void OnCreate() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  void OnMenuButton(LeftPanelButton*) { Hide(); }
  void OnScreenOrientation() { Place(false); }
  void Place(bool animated);

  Ref<Button> buttonChange = field("buttonChange");
  Ref<Object> mainMenuPanelTransform = field("mainMenuPanelTransform");
  Ref<Object> buttonClose = field("buttonClose");
  float animationLength = field("animationLength", 0.5f);
  Ref<Object> nightThemeToggle = field("nightThemeToggle");
  float closeButtonEnableAlpha = field("closeButtonEnableAlpha", 0.5f);
  float closeButtonDisableAlpha = field("closeButtonDisableAlpha", 0.0f);
  float menuLength = field("menuLength", 352.0f);
  bool isMenuShow = false;
  Ref<SafeAreaHelper> safeAreaHelper;
};

}  // namespace shell
