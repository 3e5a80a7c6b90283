#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "shell/widgets/ThemeFollower.h"

namespace shell {

NAMED_ENUM(SwipeDirection, Left = 0, Right = 1, Up = 2, Down = 3)

// Tells in which direction a finger went over its object. "minDistance": canvas units.
class SmartSwipe : public Component, public IDrag {
 public:
  void OnDrag(PointerEvent&) override {}
  void OnEndDrag(PointerEvent& event) override;
  Event<SwipeDirection> Swiped;
  Event<> SwipeMatched;

 private:
  float minDistance = field("minDistance", 50.0f);
  SwipeDirection triggerDirection = field("triggerDirection", SwipeDirection::Left);
};

// Shows that it is chosen, or under the pointer: larger and in another colour.
class UiHighlighter : public ThemeFollower, public IPointerEnter, public IPointerExit {
 public:
  void Highlight() { Show(isHighlighted = true); }
  void Unhighlight() { Show(isHighlighted = false); }
  void OnPointerEnter(PointerEvent&) override {
    if (!isHighlighted) Show(true);
  }
  void OnPointerExit(PointerEvent&) override {
    if (!isHighlighted) Show(false);
  }

 private:
  void OnTheme() override { Show(isHighlighted); }
  void Show(bool on);
  Ref<Image> image = field("image");
  Ref<Text> text = field("text");
  std::string defaultSprite = field("defaultSprite"), highlightedSprite = field("highlightedSprite");
  bool isScalable = field("isScalable", true), isHighlighted = false;
  float highlightedScale = field("highlightedScale", 1.22f), animTime = field("animTime", 0.19f);
  Color dayBaseColor = field("dayBaseColor", Color{0.345f, 0.373f, 0.396f, 1}),
        nightBaseColor = field("nightBaseColor", Color{0.808f, 0.831f, 0.855f, 1});
  Color dayHighlightColor = field("dayHighlightColor", Color{0.286f, 0.314f, 0.341f, 1}),
        nightHighlightColor = field("nightHighlightColor", Color{0.945f, 0.945f, 0.945f, 1});
  Tween scaling;
};

// A row of which one is chosen: it grows and shows its delete button.
class ItemAnimationBySelect : public Component, public IPointerClick {
 public:
  void OnCreate() override;
  void OnPointerClick(PointerEvent&) override { Select(); }
  void Select();
  void Deselect() { Grow(false); }

 private:
  void Grow(bool on);
  Ref<CanvasGroup> delButton = field("delButton");
  float initialScale = field("initialScale", 0.833f), targetScale = field("targetScale", 1.0f);
  static inline Ref<ItemAnimationBySelect> selectedItem;  // reads as nothing once its row is gone
};

}  // namespace shell
