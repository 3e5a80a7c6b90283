#include <gtest/gtest.h>

#include <tuple>

#include "core/ControllersManager.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/settings/EnumOrderSettings.h"
#include "shell/spare/ButtonLooks.h"
#include "shell/spare/SafeAreaPositioner.h"
#include "shell/widgets/HideableObject.h"

using namespace shell;

namespace {

struct Widgets : testing::Test {
  World world;
  Object* screen = nullptr;
  void Build(const char* children) {
    ControllersManager::Instance().RemoveAllControllers();
    screen = Template::FromJson(
                 *Json::Parse(std::string(R"({"components": [{"is": "Canvas"}], "children": )") + children + "}"))
                 .Build(nullptr);
    world.Step(0.02f);
  }
  template <class T> T* At(const char* path) { return screen->Child(path)->Get<T>(); }
};

}  // namespace

TEST_F(Widgets, ButtonsShowWhatStopsThem) {
  Build(R"([{"name": "Group", "components": [{"is": "CanvasGroup"}], "children": [{"name": "Buy", "components": [
    {"is": "Image"}, {"is": "ButtonInteractableSwitcherLight", "textObj": "Group/Buy/Label", "disabledColor": "#112233"}, {"is": "MarquellButton"}],
    "children": [{"name": "Label", "components": [{"is": "Text", "text": "Buy", "color": "#FFEEDD"}]}]}]}])");
  auto* label = At<Text>("Group/Buy/Label");
  At<CanvasGroup>("Group")->SetInteractable(false);
  EXPECT_EQ(label->GetColor(), Color::Parse("#112233"));
  EXPECT_EQ(At<Image>("Group/Buy")->GetTint(), Color{});  // the label says it, not the picture
  At<CanvasGroup>("Group")->SetInteractable(true);
  EXPECT_EQ(label->GetColor(), Color::Parse("#FFEEDD"));
}

TEST_F(Widgets, LettersSleepWithTheirButton) {
  Build(R"([{"name": "Group", "components": [{"is": "CanvasGroup"}], "children": [
    {"from": "shell/PillButton", "name": "Buy"}, {"from": "shell/PillButton", "name": "Off", "set": {":Button.interactable": false}}]}])");
  const Color asleep = *services::ColorThemeManager::Current().GetLook("asleep")->color;
  auto *label = At<Text>("Group/Buy/Label"), *off = At<Text>("Group/Off/Label");
  const Color awake = label->GetColor();
  EXPECT_NE(awake, asleep);
  EXPECT_EQ(off->GetColor(), asleep);  // from the start
  At<CanvasGroup>("Group")->SetInteractable(false);
  EXPECT_EQ(label->GetColor(), asleep);
  At<CanvasGroup>("Group")->SetInteractable(true);
  EXPECT_EQ(label->GetColor(), awake);
  EXPECT_EQ(off->GetColor(), asleep);
  At<Button>("Group/Off")->SetInteractable(true);
  EXPECT_EQ(off->GetColor(), awake);
}

TEST_F(Widgets, TheLastOneTappedStaysLit) {
  Build(
      R"([{"name": "A", "rect": {"position": [-200, 0]}, "components": [{"is": "Image"}, {"is": "ButtonIconSwitcherOnHighlight", "icon": "A", "keepHighlight": true, "pointerEnterColorDay": "#FFFFFF", "pointerExitDay": "#000000"}]},
            {"name": "B", "rect": {"position": [200, 0]}, "components": [{"is": "Image"}, {"is": "ButtonIconSwitcherOnHighlight", "icon": "B", "keepHighlight": true, "pointerEnterColorDay": "#FFFFFF", "pointerExitDay": "#000000"}]}])");
  for (const char* name : {"A", "B"}) {
    Touch::Current().Tap(screen->Child(name));
    world.Run(0.2f);
  }
  Touch::Current().Move({640, 10});  // the finger is elsewhere
  world.Run(0.1f);
  EXPECT_EQ(At<Image>("A")->GetColor(), Color::Parse("#000000"));
  EXPECT_EQ(At<Image>("B")->GetColor(), Color::Parse("#FFFFFF"));
}

TEST_F(Widgets, WhatMakesRoomComesBackToItsPlace) {
  Build(
      R"([{"name": "Row", "components": [{"is": "HorizontalLayoutGroup"}, {"is": "ManagerHideableObject", "disablerLayoutGroup": "Row"}, {"is": "DisableLayoutGroup", "layoutGroup": "Row"}],
    "children": [{"name": "One", "components": [{"is": "CanvasGroup"}, {"is": "HideableObject", "directionHide": "Up", "hideableCanvas": "Row/One"}]}]}])");
  auto* row = At<ManagerHideableObject>("Row");
  auto* group = At<CanvasGroup>("Row/One");
  Object* one = screen->Child("Row/One");
  row->SetList();
  Vec2 place = one->LocalPosition();
  row->SetHide(true, 0.2f, 50);
  world.Run(0.5f);
  EXPECT_EQ(one->LocalPosition(), (place + Vec2{0, 50}));
  EXPECT_FALSE(group->BlocksRaycasts());
  EXPECT_FALSE(At<HorizontalLayoutGroup>("Row")->IsEnabled());
  row->SetHide(false, 0.2f, 50);
  world.Run(0.1f);
  row->SetHide(true, 0.2f, 50);  // changed its mind half-way
  world.Run(0.1f);
  row->SetHide(false, 0.2f, 50);
  world.Run(0.5f);
  EXPECT_EQ(one->LocalPosition(), place);
  EXPECT_EQ(group->GetAlpha(), 1);
}

TEST_F(Widgets, SingleElementsMoveAwayFromTheEdge) {
  Build(R"([{"name": "Move", "components": [{"is": "SafeAreaPositioner", "xShouldMove": true, "animTime": 0}]},
            {"name": "Stretch", "rect": {"stretch": 10}, "components": [{"is": "SafeAreaPositioner", "useStretchAnimation": true, "useOverrideLeftOffset": true}]}])");
  const std::tuple<float, float, float> cases[] = {{0, 0, 10}, {0.04f, 0.04f, 10}, {60, 30, 90}, {200, 100, 110}};
  for (auto [inset, moved, stretched] : cases) {
    SafeAreaInfo::UpdateValues(inset, 0, 0, 0);
    for (const char* name : {"Move", "Stretch"}) At<SafeAreaPositioner>(name)->ChangeScreenOrientation();
    world.Step(0.02f);
    EXPECT_FLOAT_EQ(screen->Child("Move")->Rect().position.x, moved);
    EXPECT_FLOAT_EQ(screen->Child("Stretch")->OffsetMin().x, stretched);
  }
  SafeAreaInfo::UpdateValues(0, 0, 0, 0);
}

TEST(EnumOrderSettings, HoldsEachValueOnce) {
  using enum NotificationType;
  const std::pair<const char*, std::vector<NotificationType>> cases[] = {
      {"{}", {InApp, News, Quiz}},
      {R"({"types": ["Quiz", "Quiz", "InApp"]})", {Quiz, News, InApp}},
      {R"({"types": ["News", "Quiz"]})", {News, Quiz, InApp}},
      {R"({"types": ["Quiz", "InApp", "News", "InApp"]})", {Quiz, InApp, News}},
      {R"({"types": ["Quiz", "Quiz", "Quiz"]})", {Quiz, News, InApp}},
  };
  for (const auto& [data, order] : cases)
    EXPECT_EQ(ReadRecord<NotificationOrderSettings>(*Json::Parse(data)).Types(), order) << data;
}
