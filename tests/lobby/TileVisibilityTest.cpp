/*
 * Checks that the visibility checker turns off the canvas of a tile scrolled out of view and turns
 * it on when the tile comes in.
 */
#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

using namespace engine;

TEST(LobbyTiles, AreDrawnOnlyOnTheScreen) {
  World world;
  Object* lobby = Template::FromJson(*Json::Parse(R"({"name": "Lobby", "components": [{"is": "Canvas"}], "children": [
    {"name": "Scroll", "rect": {"stretch": 0}, "components": [{"is": "ScrollView", "content": "Scroll/Tiles", "vertical": false, "movement": "clamped"}], "children": [
      {"name": "Tiles", "rect": {"anchors": [0, 0, 0, 1], "pivot": [0, 0.5], "size": [4000, 0]}, "children": [
        {"name": "First", "rect": {"anchors": [0, 0.5], "pivot": [0, 0.5], "size": [300, 300]}, "components": [{"is": "Canvas"}, {"is": "LobbyTileVisibilityChecker"}]},
        {"name": "Last", "rect": {"anchors": [1, 0.5], "pivot": [1, 0.5], "size": [300, 300]}, "components": [{"is": "Canvas"}, {"is": "LobbyTileVisibilityChecker"}]}
      ]}]}]})"))
                      .Build(nullptr);
  auto drawn = [&](const char* tile) { return lobby->Child("Scroll/Tiles")->Child(tile)->Get<Canvas>()->IsEnabled(); };
  // The checker acts while the world runs, so a short run comes before each look at the canvases.
  world.Run(0.1f);
  EXPECT_TRUE(drawn("First"));
  EXPECT_FALSE(drawn("Last"));
  // Position 1 is the right end. On the content, 4000 wide, First covers 0 to 300 and Last 3700 to
  // 4000, so they are never both in view unless the screen is wider than 3400.
  lobby->Child("Scroll")->Get<ScrollView>()->SetHorizontalPosition(1);
  world.Run(0.1f);
  EXPECT_FALSE(drawn("First"));
  EXPECT_TRUE(drawn("Last"));
}
