#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/wheels/Wheels.h"
#include "models/profile/ProfileData.h"
#include "shell/widgets/ThemeFollower.h"

namespace features::wheels {

// How far the player is on his way to the next wheel that bets earn. When one was earned, the bar fills, empties and
// goes on. "bar": a ring or a bar that fills; "whole": gone while bets earn none; "expiring": which of the two sums it
// is; "widgetProgressSpeed": seconds for the whole bar.
class WheelOfFortuneWidgetView : public Component {
 public:
  void OnStart() override;

 private:
  void CheckWheelType();
  void UpdateProgress();
  void Move(float progress, bool isEarned);
  Ref<Component> bar = field("bar");
  Ref<Object> whole = field("whole"), daily = field("daily"), expiring = field("expiring");
  Ref<Text> way = field("way");  // so much of so much
  float widgetProgressSpeed = field("widgetProgressSpeed", 2.0f);
  Decimal maxProgress;
  int lastWheels = 0;
  std::optional<Decimal> shownSum;
  Sequence motion;
};

// The way to the wheels, in the top panel: how many there are, or a mark when one waits. "icon": the kind that bets
// earn.
class WheelWidgetController : public Component {
 public:
  void OnStart() override;

 private:
  void Show();
  void OnClick();
  Ref<Object> mark = field("mark"), badge = field("badge");
  Ref<Text> count = field("count");
  Ref<Image> icon = field("icon");
};

// The plate below it, in a colour of the theme: less of it shows over a game, and at night. "game": [by day, at night].
class WbarColorController : public shell::ThemeFollower {
 public:
  void OnStart() override;

 protected:
  void OnTheme() override;

 private:
  Ref<Image> plate = field("plate");
  std::string look = field("look");
  Vec2 lobby = field("lobby", Vec2{1, 0.8f}), game = field("game", Vec2{0.5f, 0.3f});
};

}  // namespace features::wheels
