#include <gtest/gtest.h>

#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touch.h"

using namespace engine;

namespace {

std::vector<std::string> heard;

struct Listener : Component, IPointerClick, IPointerScroll {
  void OnPointerClick(PointerEvent&) override { heard.push_back("click " + Host()->Name()); }
  void OnPointerScroll(PointerEvent&) override { heard.push_back("scroll " + Host()->Name()); }
};
struct Counter : Component {
  int frames = 0;
  void OnFrame() override { ++frames; }
};
const Component::Known<Listener> listener("TouchListener");
const Component::Known<Counter> counter("FrameCounter");

struct TouchTest : testing::Test {
  World world;
  Object* screen = nullptr;
  void SetUp() override { heard.clear(); }
  void Build(const char* json) {
    screen = Template::FromJson(*Json::Parse(json)).Build(nullptr);
    world.Run(0.05f);
  }
  std::vector<std::string> Tap(Vec2 place) {
    heard.clear();
    Touch::Get().Tap(place);
    world.Run(0.1f);
    return std::exchange(heard, {});
  }
  std::vector<std::string> Tap(const char* path) {
    heard.clear();
    Touch::Get().Tap(screen->Child(path));
    world.Run(0.1f);
    return std::exchange(heard, {});
  }
};
using Heard = std::vector<std::string>;

}  // namespace

TEST_F(TouchTest, TheTopmostIsTouchedAndItsNearestTakerHears) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Below", "rect": {"size": 400}, "components": [{"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Tile", "rect": {"size": 200}, "components": [{"is": "Image"}, {"is": "TouchListener"}], "children": [
      {"name": "Picture", "rect": {"size": 100}, "components": [{"is": "Image"}]},
      {"name": "Quiet", "rect": {"size": 100}, "components": [{"is": "Image", "raycast": false}]}]},
    {"name": "High", "rect": {"position": [0, 180], "size": 100}, "components": [{"is": "Canvas", "order": 3}, {"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Late", "rect": {"position": [0, 180], "size": 100}, "components": [{"is": "Image"}, {"is": "TouchListener"}]}]})");
  EXPECT_EQ(Tap("Tile/Picture"), Heard{"click Tile"});
  EXPECT_EQ(Tap(Vec2{640 + 150, 360}), Heard{"click Below"});
  EXPECT_EQ(Tap("High"), Heard{"click High"});
  screen->Child("High")->Get<Canvas>()->SetOverridesOrder(false);
  EXPECT_EQ(Tap(Vec2{640, 540}), Heard{"click Late"});
  screen->Child("Tile")->SetAsFirst();
  std::string missed;
  Touch::Get().Missed.Subscribe(screen, [&](std::string text) { missed = text; });
  EXPECT_EQ(Tap("Tile"), Heard{"click Below"});
  EXPECT_NE(missed.find("Below"), missed.npos);
}
