#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "core/names/PageId.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/wheels/Wheels.h"

// What a wheel that stands alone is made of: tests/assets/scenes/widgets/features.json shows one.
namespace features::wheels {

// One look of a sector: for money, for a thing, for nothing. Data, each may be absent: "iconImg", "nameText",
// "amountText", "description"; "prizeType" (the kinds of prizes that it is for).
class WheelOfFortunePrizeView : public Component {
 public:
  bool IsFor(const std::string& type) const { return std::ranges::find(types, type) != types.end(); }
  void Set(const std::string& name, const std::string& picture, const std::string& amount, const std::string& text);

 private:
  std::vector<std::string> types = field("prizeType");
  Ref<Image> icon = field("iconImg");
  Ref<Text> name = field("nameText"), amount = field("amountText"), description = field("description");
};

// A sector: of the looks below it, the one for its prize shows; for a prize without one, none. Data: "type", "name",
// "icon", "amount", "description" of what it shows first.
class WheelOfFortunePrizeViewController : public Component {
 public:
  void OnCreate() override;
  void SetType(const std::string& wanted);

 private:
  std::string type = field("type"), name = field("name"), icon = field("icon"), amount = field("amount"),
              description = field("description");
  Ref<WheelOfFortunePrizeView> currentView;
};

NAMED_ENUM(WheelOfFortuneLampState, Idle = 0, On = 1, Off = 2)

// A lamp of the rim: at rest it breathes, else it shines or is out. "motion": knows "Idle", "On" and "Off".
class WheelOfFortuneLampView : public Component {
 public:
  void OnStart() override { ToState(state); }
  void ToState(WheelOfFortuneLampState wanted);

 private:
  Ref<TweenAnimation> motion = field("motion");
  WheelOfFortuneLampState state = field("state", WheelOfFortuneLampState::Idle);
};

// Opens a page; in the middle of a play the player is asked first.
class WheelOfFortunePopupButton : public Component {
 public:
  void OnCreate() override;

 private:
  PageId pageId = field("pageId", PageId::WheelOfFortune);
};

// Shutters of another kind: the blades swing round the centre to their sides, and come back on a wider circle.
// "openAngle": degrees.
class SectorSecretWheel : public Component {
 public:
  void OnCreate() override;
  Tween PlayAnimation(bool show, float duration);

 private:
  void Place(float opened, float further);
  Ref<Object> leftBlade = field("leftBlade"), rightBlade = field("rightBlade"), centerPoint = field("centerPoint");
  float openAngle = field("openAngle", 45.0f), diffRadius = field("diffRadius", 10.0f);
  Vec2 left, right;  // from the centre, while shut
  float leftTurn = 0, rightTurn = 0, opened = 0;
  Tween swing;
};

// What these shutters look like, by the number of their sector.
struct SecretWheelSectorConfig {
  std::string MaskImage = field("maskImage"), LeftBlade = field("leftBlade"), RightBlade = field("rightBlade");
  int Number = field("number");
};
struct SecretWheelSectorsConfig {
  std::vector<SecretWheelSectorConfig> configs = field("configs");
  void SetImage(int index, Image* mask, Image* leftBlade, Image* rightBlade) const;
};

}  // namespace features::wheels
