#pragma once
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Button.h"
#include "shell/widgets/ThemeFollower.h"

namespace shell {

// The button of a tab, with a look for when its part shows and one for when it doesn't: `shell/Tab`. Data: "button",
// "text", "selectedColor", "deselectedColor" and the same with "Night", "fontSizeNormal", "fontSizeSelected" (0: it
// stays), "selectorHeightNormal", "selectorHeightSelected", "solid" (the height stays), "subButtonEnabledBack" (shown
// while it is not selected), "dotObj" and "objLine" (their tweens "select" play).
class MarquellRulesPartButton : public ThemeFollower {
 public:
  virtual void Init(int index, bool needDeselect);
  virtual void Select(bool selected);
  bool IsSelected() const { return isSelected; }

  void SetText(const std::string& value);
  void Clear() { Host()->Destroy(); }
  void InvokeClickEvent(int index) { Click.Raise(index); }
  // Pages ask before it is created.
  engine::Button* Button() const { return button ? button.Get() : Get<engine::Button>(); }

  Event<int> Click;

 protected:
  void OnTheme() override;

 private:
  void OnClicked() { Click.Raise(ownIndex); }
  Ref<engine::Button> button = field("button");
  Ref<Text> text = field("text");
  Ref<TweenAnimation> dotObj = field("dotObj"), objLine = field("objLine");
  Ref<Object> subButtonEnabledBack = field("subButtonEnabledBack");
  Color selectedColor = field("selectedColor", Color{0, 0, 0, 1}),
        deselectedColor = field("deselectedColor", Color{0, 0, 0, 1});
  Color selectedColorNight = field("selectedColorNight", Color{}),
        deselectedColorNight = field("deselectedColorNight", Color{});
  float fontSizeNormal = field("fontSizeNormal", 0.0f), fontSizeSelected = field("fontSizeSelected", 0.0f);
  float selectorHeightNormal = field("selectorHeightNormal", 50.0f),
        selectorHeightSelected = field("selectorHeightSelected", 60.0f);
  bool solid = field("solid", false);
  bool isSelected = false;
  int ownIndex = 0;
};

}  // namespace shell
