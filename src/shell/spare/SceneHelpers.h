#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace shell {

// Darkens the screen but for a hole over one object; only there a finger gets through, to the button.
// "backgroundImagedHole": its picture; "target": the first object.
class MaskBacklight : public Component {
 public:
  void SetHoleRect(const Object* target, std::string_view holeSprite = {});  // nothing: all is dark
  Event<> ButtonClicked;
  void OnCreate() override;

 private:
  Ref<Object> backgroundHole = field("backgroundHole");
  Ref<Image> backgroundImagedHole = field("backgroundImagedHole");
  Ref<Button> button = field("button");
  Ref<class MaskBacklightArrow> arrow = field("arrow");
  Ref<Object> target = field("target");
};

NAMED_ENUM(PositionSide, Right = 0, Left = 1, Up = 2, Down = 3, Zero = 4)

// Stands beside what the mask leaves free.
class MaskBacklightArrow : public Component {
 public:
  void SetTarget(const Object* target);

 private:
  PositionSide positionSide = field("positionSide", PositionSide::Right);
};

// Clouds that drift apart and thin out. Data: "items": [{"icon": "Cloud", "aimEndPosition": "Left"}], "canvasGroup",
// "duration" (seconds; it plays by itself).
class FogDiffusion : public Component {
 public:
  void PlayAnimation(float seconds);
  void SetDefault();
  void SetActiveFog(bool on);
  void OnCreate() override;
  void OnStart() override;

 private:
  struct Item {
    Ref<Image> icon = field("icon");
    Ref<Object> aimEndPosition = field("aimEndPosition");
    Vec2 startPosition;
  };
  std::vector<Item> items = field("items");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float duration = field("duration", 0.0f);
};

}  // namespace shell
