/*
 * Turns finger movements into swipe directions and animates things that are highlighted or
 * selected. Both swipe components measure from the place of the press to that of the release and
 * share one function for the direction. Selecting a row first shrinks the one selected before,
 * which all rows know through a shared static reference.
 */
#include "shell/helpers/TouchHelpers.h"

#include <optional>

#include "engine/ui/Action.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Touch.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {

// Nothing for a way shorter than minDistance; otherwise the longer axis decides, and an exact
// diagonal counts as vertical. With a minimum of 100, (-120, 40) is about 126 long and gives Left.
std::optional<SwipeDirection> DirectionOf(Vec2 way, float minDistance) {
  if (way.Length() < minDistance) return {};
  if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? SwipeDirection::Right : SwipeDirection::Left;
  return way.y > 0 ? SwipeDirection::Up : SwipeDirection::Down;
}

// A finger that goes over the screen in one direction, whatever lies there; but on a text field it marks words.
// "minDistance": canvas units.
struct MouseSwipeDetector : Component {
  float minDistance = field("minDistance", 100.0f);
  SwipeDirection triggerDirection = field("triggerDirection", SwipeDirection::Left);
  Actions onMatchedSwipe = field("onMatchedSwipe");
  bool isWanted = false;
  void OnFrame() override {
    const Touch& touch = Touch::Current();
    // Decided at the press, since the finger may have left the text field by the time it is
    // released.
    if (touch.WasPressed()) isWanted = !touch.PressedOn() || !touch.PressedOn()->GetInParents<InputField>();
    if (!touch.WasReleased() || !std::exchange(isWanted, false)) return;
    Vec2 way = touch.Place() - touch.PressPlace();
    // A way that is too short gives an empty optional, which equals no direction.
    if (DirectionOf(way, minDistance) == triggerDirection) onMatchedSwipe.Run(true);
  }
};

const Component::Known<MouseSwipeDetector> anywhere;
const Component::Known<SmartSwipe> swipe;
const Component::Known<UiHighlighter> highlighter;
const Component::Known<ItemAnimationBySelect> item;
}  // namespace

void SmartSwipe::OnEndDrag(PointerEvent& event) {
  auto direction = DirectionOf(event.place - event.pressPlace, minDistance);
  if (!direction) return;
  // Raised for every direction, and before SwipeMatched, which is only for the wanted one.
  Swiped.Raise(*direction);
  if (direction == triggerDirection) SwipeMatched.Raise();
}

void UiHighlighter::Show(bool on) {
  Color color = IsNight() ? (on ? nightHighlightColor : nightBaseColor) : (on ? dayHighlightColor : dayBaseColor);
  Paint(image, color);
  Paint(text, color);
  const std::string& sprite = on ? highlightedSprite : defaultSprite;
  // Without a name for this state the picture stays as it is, and only the colour and scale
  // change.
  if (image && !sprite.empty()) image->SetPictureName(sprite);
  if (!isScalable) return;
  // Ends a scaling still under way, so that a quick enter and exit don't leave two of them pulling
  // at the same scale.
  scaling.Kill();
  scaling = ScaleTo(Host(), on ? highlightedScale : 1, animTime);
  scaling.SetEase(Ease::InOutSine);
}

void ItemAnimationBySelect::OnCreate() {
  Host()->SetScale(initialScale);
  SetActive(delButton, false);
}

void ItemAnimationBySelect::Select() {
  // Selecting the same row again must not shrink it first.
  if (selectedItem && selectedItem.Get() != this) selectedItem->Deselect();
  selectedItem = this;
  Grow(true);
}

void ItemAnimationBySelect::Grow(bool on) {
  KillTweens(Host());
  ScaleTo(Host(), on ? targetScale : initialScale, 0.4f).SetEase(Ease::OutBack);
  if (!delButton) return;
  // A button that is fading out must not catch clicks meant for the row.
  delButton->SetBlocksRaycasts(on);
  FadeAnew(delButton, on ? 1 : 0, 0.3f);
}

}  // namespace shell
