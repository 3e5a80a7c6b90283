// No page uses them yet.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "shell/widgets/ThemeFollower.h"

namespace shell {

// Gives the label and the picture of a button another look while it can't be pressed.
class ButtonInteractableSwitcherLight : public ThemeFollower {
 public:
  // May be called before OnStart. It repaints even if the state is the same, and pays no heed to
  // needUpdate.
  void SetState(bool enabled);
  void OnPointerDown();  // for templates: one line in the log

  void OnStart() override;
  // Compares the button with the last painted state, so a change made by any other code shows up
  // on the next frame.
  void OnFrame() override;

 private:
  // Repaints the state held in prevState without asking the button.
  void OnTheme() override { Show(); }
  void Capture();
  void Show();

  // If unset, Capture takes the Button on the same object. With neither, the look changes only
  // through SetState and the theme.
  Ref<Button> btnPointer = field("btnPointer");
  Ref<Image> imagePointer = field("imagePointer");
  Ref<Text> textObj = field("textObj");
  Color disabledColor = field("disabledColor", Color{0.3058824f, 0.2784314f, 0.3803922f, 1});
  Color disabledColorNight = field("disabledColorNight", Color{0.3058824f, 0.2784314f, 0.3803922f, 1});
  std::string disabledSprite = field("disabledSprite"), disabledSpriteNight = field("disabledSpriteNight");
  // When off, frames no longer check the button; after the start, only SetState changes the state.
  bool needUpdate = field("needUpdate", true);
  bool autoFindText = field("autoFindText", false);
  // The normal look, taken from the scene by Capture. Changes made to the text colour or the
  // picture after that are lost at the next repaint in the enabled state.
  Color enableColor{1, 0, 0, 1};
  PicturePtr enabledSprite;
  bool prevState = true, visualsCaptured = false;
};

// A button that tells its switcher when something above it stops it, and never tints itself.
class MarquellButton : public Button {
 public:
  bool EffectiveInteractable() const { return IsInteractable(); }
  void OnCreate() override;
  // The switcher is told first, and the base class then handles the change as usual.
  void OnGroupsChanged() override;

 protected:
  // Also checks the state, so a change that reaches the button only as a transition still gets to
  // the switcher.
  void DoTransition(State state, bool instant) override;

 private:
  void CheckInteractable();
  // Looked up in OnCreate, and again at each check while it is missing, so one added later is
  // still found.
  Ref<ButtonInteractableSwitcherLight> switcher;
  // The state last passed to the switcher. DoTransition also uses it to tell whether the button is
  // just leaving the disabled state.
  bool previousState = true;
};

// Colours the outlines by IsSwitchedOn, where MarquellButton goes by IsInteractable. It checks on
// each frame but writes to the graphics only when the value changes.
class ButtonInteractableSwitcher : public Component {
 public:
  void OnStart() override { Show(); }
  void OnFrame() override;

 private:
  void Show();
  Color enabledOutlineColor = field("enabledOutlineColor", Color{1, 1, 1, 1});
  // By default the same white as when enabled, at 40 percent opacity.
  Color disabledOutlineColor = field("disabledOutlineColor", Color{1, 1, 1, 0.4f});
  std::vector<Ref<Graphic>> outlines = field("outlines");
  // The value last painted; empty until the first painting.
  std::optional<bool> prevState;
};

// Lights up under the pointer. With "keepHighlight", the last one tapped stays lit.
class ButtonIconSwitcherOnHighlight : public ThemeFollower,
                                      public IPointerEnter,
                                      public IPointerExit,
                                      public IPointerClick {
 public:
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override { OnPointerExit(); }
  // For callers without an event, such as the action of the same name; the event version ends up
  // here too.
  void OnPointerExit();
  void OnPointerClick(PointerEvent& event) override;
  // Lets go of the kept highlight, so that no button counts as chosen until the next tap.
  void ResetButtonState();

 private:
  void OnTheme() override { Show(isHighlighted); }
  void Show(bool highlighted);
  // True for one button at most, since selectedButton holds a single reference.
  bool IsKept() const { return keepHighlight && selectedButton == this; }

  Ref<Image> icon = field("icon"), background = field("background");
  Ref<Text> label = field("label"), additionalLabel = field("additionalLabel");
  std::vector<Ref<Image>> additionalIcons = field("additionalIcons");
  Color pointerEnterColorDay = field("pointerEnterColorDay"), pointerEnterNight = field("pointerEnterNight");
  Color pointerExitDay = field("pointerExitDay"), pointerExitNight = field("pointerExitNight");
  Color buttonNormalDay = field("buttonNormalDay"), buttonSelectedDay = field("buttonSelectedDay");
  Color buttonNormalNight = field("buttonNormalNight"), buttonSelectedNight = field("buttonSelectedNight");
  // When off, a tap changes nothing and the button follows the pointer alone.
  bool keepHighlight = field("keepHighlight", false);
  bool isHighlighted = false;
  // One for the whole program, not one for each group: a tap in one group also puts out the kept
  // button of another.
  static inline Ref<ButtonIconSwitcherOnHighlight> selectedButton;
};

// Stretches a picture while the pointer is over its object. The scale at rest is 1 by 1 and is not
// read from the scene.
class ButtonTriggeretOnHighlighted : public Component, public IPointerEnter, public IPointerExit {
 public:
  void OnPointerEnter(PointerEvent& event) override { Scale(endValueScale); }
  void OnPointerExit(PointerEvent& event) override { Scale({1, 1}); }

 private:
  void Scale(Vec2 to);
  Ref<Object> triggeredImage = field("triggeredImage");
  float durationScale = field("durationScale", 0.3f);
  // Twice as wide and one and a half times as high.
  Vec2 endValueScale = field("endValueScale", Vec2{2, 1.5f});
};

// Colours the label of a toggle by its value.
class ToggleController : public ThemeFollower {
 public:
  // Paints again from the toggle's present value, which it leaves unchanged.
  void UpdateToggleValue() { OnTheme(); }
  void OnStart() override;

 private:
  void OnTheme() override;
  // The value passed in is not needed, because OnTheme reads the toggle itself.
  void OnChanged(bool on) { OnTheme(); }
  Ref<Image> ImageLabel = field("ImageLabel");
  Ref<Text> textLabel = field("textLabel");
  Color normalTextColorDay = field("normalTextColorDay", Color{0.28f, 0.31f, 0.34f, 0.65f});
  Color normalTextColorNight = field("normalTextColorNight", Color{0.94f, 0.94f, 0.94f, 0.65f});
  Color selectedTextColor = field("selectedTextColor", Color{0, 0, 0, 1});
  Color selectedTextColorNight = field("selectedTextColorNight", Color{1, 1, 1, 1});
  // When off, the weight of the text is never touched, whatever the template gave it.
  bool useBoldForSelected = field("useBoldForSelected", false);
};

// Sets the opacity of a text and an image by theme. Either may be missing.
class AlphaSwitcher : public ThemeFollower {
 private:
  void OnTheme() override;
  float dayAlpha = field("dayAlpha", 1.0f), nightAlpha = field("nightAlpha", 1.0f);
  Ref<Text> textLabel = field("textLabel");
  Ref<Image> image = field("image");
};

// Looks like a button without being one.
class FauxButton : public ThemeFollower,
                   public IPointerDown,
                   public IPointerUp,
                   public IPointerEnter,
                   public IPointerExit {
 public:
  // The pointer methods only note the state and repaint; no click comes out of them.
  void OnPointerDown(PointerEvent& event) override {
    isPressed = true;
    OnTheme();
  }
  void OnPointerUp(PointerEvent& event) override {
    isPressed = false;
    OnTheme();
  }
  void OnPointerEnter(PointerEvent& event) override {
    isHovered = true;
    OnTheme();
  }
  void OnPointerExit(PointerEvent& event) override {
    isHovered = false;
    OnTheme();
  }

 private:
  void OnTheme() override;
  Ref<Image> image = field("image");
  // Each theme has its own three colours. A night colour that the data leaves out shows as opaque
  // blue.
  Color dayNormalColor = field("dayNormalColor", Color{}), dayHoverColor = field("dayHoverColor", Color{});
  Color dayPressedColor = field("dayPressedColor", Color{}),
        nightNormalColor = field("nightNormalColor", Color{0, 0, 1, 1});
  Color nightHoverColor = field("nightHoverColor", Color{0, 0, 1, 1}),
        nightPressedColor = field("nightPressedColor", Color{0, 0, 1, 1});
  // Kept apart because a pointer can leave while still pressed: the pressed colour then stays
  // until the release, and the normal one follows.
  bool isPressed = false, isHovered = false;
};

}  // namespace shell
