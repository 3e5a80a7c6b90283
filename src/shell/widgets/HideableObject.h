#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"

namespace shell {

NAMED_ENUM(DirectionHide, None = 0, Up = 1, Down = 2, DownLeft = 3, DownRight = 4, UpLeft = 5, UpRight = 6)

// An object that other code can hide for a while, at once or by sliding it away.
class HideableObject : public Component {
 public:
  void SetHide(bool hide);
  CanvasGroup* HideableCanvas() const { return hideableCanvas; }
  shell::DirectionHide DirectionHide() const { return directionHide; }
  Sequence SetHide(bool hide, float duration, float moveValue);  // returns an empty sequence if nothing changes

 private:
  shell::DirectionHide directionHide = field("directionHide", shell::DirectionHide::None);
  Ref<CanvasGroup> hideableCanvas = field("hideableCanvas");
};

// Switches off the layout of a row, so that its members keep their places while some are hidden.
class DisableLayoutGroup : public Component {
 public:
  void SetHide(bool hide);

 private:
  Ref<HorizontalLayoutGroup> layoutGroup = field("layoutGroup");
};

// Hides and shows all of them as one.
class ManagerHideableObject : public Component {
 public:
  std::vector<Ref<HideableObject>> HideableObjects;

  void SetList();  // finds all active `HideableObject`s here and below
  void SetHide(bool hide);
  void SetHide(bool hide, float duration, float moveValue);

 private:
  Routine EnableLayout();
  Ref<DisableLayoutGroup> disablerLayoutGroup = field("disablerLayoutGroup");
  Sequence moving;
};

}  // namespace shell
