#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"

namespace shell {

NAMED_ENUM(DirectionHide, None = 0, Up = 1, Down = 2, DownLeft = 3, DownRight = 4, UpLeft = 5, UpRight = 6)

// Can make room for a while, at once or sliding away.
class HideableObject : public Component {
 public:
  void SetHide(bool hide);
  CanvasGroup* HideableCanvas() const { return hideableCanvas; }
  shell::DirectionHide DirectionHide() const { return directionHide; }
  Sequence SetHide(bool hide, float duration, float moveValue);  // empty when it is so already

 private:
  shell::DirectionHide directionHide = field("directionHide", shell::DirectionHide::None);
  Ref<CanvasGroup> hideableCanvas = field("hideableCanvas");
};

// Lets a row keep its places while its members are hidden.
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

  void SetList();  // those that are active now, here and below
  void SetHide(bool hide);
  void SetHide(bool hide, float duration, float moveValue);

 private:
  Routine EnableLayout();
  Ref<DisableLayoutGroup> disablerLayoutGroup = field("disablerLayoutGroup");
  Sequence moving;
};

}  // namespace shell
