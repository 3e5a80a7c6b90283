#include <gtest/gtest.h>

#include <tuple>

#include "engine/base/Home.h"
#include "engine/data/Assets.h"
#include "engine/device/Display.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Text.h"
#include "support/LogEar.h"

using namespace engine;

namespace {

struct LayoutTest : testing::Test {
  World world;
  Object* screen = nullptr;
  void Build(const char* json) {
    screen = Template::FromJson(*Json::Parse(json)).Build(nullptr);
    world.Step(0.01f);
  }
  // From the upper left corner of the screen.
  Area At(const char* path) const {
    Object* object = screen->Child(path);
    Area area = object->LocalArea();
    Vec2 low = object->World()(area.min), high = object->World()(area.Max());
    return {{low.x, 720 - high.y}, high - low};
  }
};

}  // namespace

TEST_F(LayoutTest, GroupsInGroupsFitTheirContents) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "List", "rect": {"anchors": [0, 1], "pivot": [0, 1], "position": [100, -50], "size": [10, 10]},
     "components": [{"is": "VerticalLayoutGroup", "spacing": 10, "padding": [5, 5, 20, 20]}, {"is": "ContentSizeFitter", "horizontal": "preferred", "vertical": "preferred"}],
     "children": [
      {"name": "Row", "components": [{"is": "HorizontalLayoutGroup", "spacing": 4, "alignment": "middle left"}], "children": [
        {"name": "A", "rect": {"size": [30, 30]}}, {"name": "B", "rect": {"size": [50, 60]}},
        {"name": "Gone", "active": false}, {"name": "Loose", "components": [{"is": "LayoutElement", "ignore": true}]}]},
      {"name": "Wide", "components": [{"is": "LayoutElement", "preferred": [200, 40]}]}]}]})");
  EXPECT_EQ(At("List"), (Area{{100, 50}, {210, 150}}));
  EXPECT_EQ(At("List/Row/A"), (Area{{105, 85}, {30, 30}}));
  EXPECT_EQ(At("List/Row/B"), (Area{{139, 70}, {50, 60}}));
  EXPECT_EQ(At("List/Wide"), (Area{{105, 140}, {200, 40}}));

  // Whatever changes below is noticed; one rectangle can be had at once.
  screen->Child("List/Row/B")->SetSize({300, 100});
  screen->Child("List/Row/Gone")->SetActive(true);
  layout::Rebuild(screen->Child("List"));
  EXPECT_EQ(At("List"), (Area{{100, 50}, {448, 190}}));
  screen->Child("List/Row")->Destroy();
  world.Step(0.01f);
  EXPECT_EQ(At("List/Wide"), (Area{{105, 70}, {200, 40}}));
}

TEST_F(LayoutTest, WhatIsLeftGoesToWhoStretches) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Bar", "rect": {"anchors": [0, 1, 1, 1], "pivot": [0.5, 1], "size": [0, 80]}, "components": [{"is": "HorizontalLayoutGroup", "spacing": 10}], "children": [
      {"name": "Menu", "rect": {"size": [80, 80]}},
      {"name": "Space", "components": [{"is": "LayoutElement", "flexibleWidth": 1}]},
      {"name": "Balance", "rect": {"size": [0, 80]}, "components": [{"is": "Text", "style": "numbers", "text": "125.50"}]},
      {"name": "Pay", "rect": {"size": [100, 80]}}]},
    {"name": "Grid", "rect": {"anchors": [0, 0], "pivot": [0, 0], "size": [330, 300]}, "components": [{"is": "GridLayoutGroup", "cell": [100, 50], "spacing": [10, 10], "alignment": "lower center"}], "children": [
      {"name": "0"}, {"name": "1"}, {"name": "2"}, {"name": "3"}]}]})");
  EXPECT_EQ(At("Bar/Menu").Left(), 0);
  EXPECT_EQ(At("Bar/Pay").Right(), 1280);
  float before = At("Bar/Balance").size.x;
  EXPECT_GT(before, 50);
  screen->Child("Bar/Balance")->Get<Text>()->SetText("1,125.50");
  world.Step(0.01f);
  EXPECT_GT(At("Bar/Balance").size.x, before + 10);
  EXPECT_EQ(At("Bar/Pay").Right(), 1280);
  EXPECT_EQ(At("Grid/0"), (Area{{5, 610}, {100, 50}}));
  EXPECT_EQ(At("Grid/3"), (Area{{5, 670}, {100, 50}}));
}

TEST_F(LayoutTest, WhatLiesInAGridGrowsWithItsCells) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Grid", "rect": {"size": [600, 300]}, "components": [{"is": "GridLayoutGroup", "cell": [100, 50]}], "children": [
      {"name": "Card", "components": [{"is": "Image"}], "children": [
        {"name": "Lines", "rect": {"stretch": [10, 0, 0, 0]}, "components": [{"is": "VerticalLayoutGroup", "control": [true, false], "expand": [true, false]}],
         "children": [{"name": "Line"}]}]}]}]})");
  EXPECT_EQ(At("Grid/Card/Lines/Line").size.x, 90);
  screen->Child("Grid")->Get<GridLayoutGroup>()->SetCellSize({150, 50});
  world.Step(0.01f);
  EXPECT_EQ(At("Grid/Card/Lines/Line").size.x, 140);
}

// The scene that shows every widget, drawn without a word of complaint but for the picture that it lacks on purpose.
TEST_F(LayoutTest, TheGalleryIsDrawn) {
  auto folder = ProjectHome() / "tests/assets";
  AddAssetFolder(folder);
  std::vector<std::string> complaints;
  LogEar ear([&](const LogLine& line) {
    if (line.type != LogType::Log) complaints.push_back(line.text);
  });
  world.LoadScene("gallery");
  world.Run(0.1f);
  Bitmap picture = Stage::Current().Capture(world.Find<Canvas>(), {1280, 720});
  RemoveAssetFolder(folder);
  EXPECT_LE(complaints.size(), 1u) << testing::PrintToString(complaints);
  Color play = picture.ColorAt(60, 84), plate = picture.ColorAt(10, 10);
  EXPECT_GT(play.g, play.r + 0.2f);  // the green button
  EXPECT_GT(plate.b, plate.g + 0.1f);
  Color higher = picture.ColorAt(1020, 596);  // where a golden layer with an order lies above a violet one
  EXPECT_GT(higher.r, higher.b + 0.3f);
}

// A phone is turned while something moves in: only what the arrangement says changes, and only that goes back.
TEST_F(LayoutTest, TurningThePhoneLeavesAloneWhatMovedMeanwhile) {
  Display::Shared().SetSize({720, 1280});
  Build(R"({"components": [{"is": "Canvas"}, {"is": "PortraitLayout", "rects": {"Card": {"size": [300, 400]}}}],
    "children": [{"name": "Card", "rect": {"position": [0, -900], "size": [400, 300]}}]})");
  Object* card = screen->Child("Card");
  EXPECT_EQ(card->Size(), Vec2(300, 400));
  card->SetPosition({0, 0});
  Display::Shared().SetSize({1280, 720});
  EXPECT_EQ(card->Size(), Vec2(400, 300));
  EXPECT_EQ(card->Rect().position, Vec2(0, 0));
}

TEST_F(LayoutTest, AShortPortraitScreenHasPlacesOfItsOwn) {
  Build(
      R"({"components": [{"is": "Canvas"}, {"is": "PortraitLayout", "rects": {"Card": {"position": [0, -340], "size": [300, 400]}}, "short": {"Card": {"position": [0, -240]}}}],
    "children": [{"name": "Card", "rect": {"position": [50, 0], "size": [400, 300]}}]})");
  Object* card = screen->Child("Card");
  const std::tuple<Vec2, Vec2, Vec2> turns[] = {{{590, 1280}, {0, -340}, {300, 400}},
                                                {{720, 1280}, {0, -240}, {300, 400}},
                                                {{590, 1280}, {0, -340}, {300, 400}},
                                                {{1280, 720}, {50, 0}, {400, 300}}};
  for (auto [display, position, size] : turns) {
    Display::Shared().SetSize(display);
    EXPECT_EQ(card->Rect().position, position) << display.x;
    EXPECT_EQ(card->Size(), size) << display.x;
  }
}
