/*
 * Hides objects at once or by a slide with a fade, singly or as a list. The timed hide ends by
 * calling the immediate one, which also sets touches and the place in the layout. The manager
 * joins the sequences of its objects into one, and turns the row's layout off after a hide and on
 * again at a show. Its list must be filled before, by SetList or from outside.
 */
#include "shell/widgets/HideableObject.h"

#include "engine/ui/LayoutElement.h"

namespace shell {
namespace {
const Component::Known<HideableObject> object;
const Component::Known<DisableLayoutGroup> disabler;
const Component::Known<ManagerHideableObject> manager;

// Diagonals go the full way on both axes: with a moveValue of 100, UpRight is 100 right and 100
// up.
Vec2 OffsetOf(DirectionHide direction) {
  switch (direction) {
    case DirectionHide::None:
      return {0, 0};
    case DirectionHide::Up:
      return {0, 1};
    case DirectionHide::Down:
      return {0, -1};
    case DirectionHide::DownLeft:
      return {-1, -1};
    case DirectionHide::DownRight:
      return {1, -1};
    case DirectionHide::UpLeft:
      return {-1, 1};
    case DirectionHide::UpRight:
      return {1, 1};
  }
  return {0, 0};
}
}  // namespace

void HideableObject::SetHide(bool hide) {
  if (!hideableCanvas) return;
  hideableCanvas->SetAlpha(hide ? 0 : 1);
  hideableCanvas->SetBlocksRaycasts(!hide);
  if (auto* place = Get<LayoutElement>()) place->SetIgnore(hide);  // its neighbours take it
}

Sequence HideableObject::SetHide(bool hide, float duration, float moveValue) {
  Sequence sequence(this);
  // An object already in the wanted state must not move, or a second hide would add the offset
  // again.
  if (!hideableCanvas || hideableCanvas->GetAlpha() == (hide ? 0 : 1)) return sequence;
  // Showing takes the same way back, so it needs the moveValue of the hide.
  Vec2 offset = OffsetOf(directionHide) * (hide ? moveValue : -moveValue);
  sequence.Append(MoveLocalTo(Host(), Host()->LocalPosition() + offset, duration));
  sequence.Join(FadeTo(hideableCanvas, hide ? 0 : 1, duration));
  sequence.AppendCallback([this, hide] { SetHide(hide); });
  return sequence;
}

void DisableLayoutGroup::SetHide(bool hide) {
  if (layoutGroup) layoutGroup->SetEnabled(!hide);
}

void ManagerHideableObject::SetList() {
  HideableObjects.clear();
  for (HideableObject* one : GetAllBelow<HideableObject>()) HideableObjects.emplace_back(one);
}

void ManagerHideableObject::SetHide(bool hide) {
  for (const auto& one : HideableObjects)
    if (one) one->SetHide(hide);
}

void ManagerHideableObject::SetHide(bool hide, float duration, float moveValue) {
  moving.Kill(true);  // a half-way place must not become the one to return to
  moving = Sequence(this);
  for (const auto& one : HideableObjects)
    if (one) moving.Join(one->SetHide(hide, duration, moveValue));
  if (!disablerLayoutGroup) return;
  if (hide) moving.AppendCallback([this] { disablerLayoutGroup->SetHide(true); });
  else EnableLayout();
}

Routine ManagerHideableObject::EnableLayout() {
  co_await EndOfFrame();
  disablerLayoutGroup->SetHide(false);
}

}  // namespace shell
