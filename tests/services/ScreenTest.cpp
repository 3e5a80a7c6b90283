#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "services/device/ScreenOrientationController.h"
#include "services/device/SwipeController.h"
#include "support/BuildObject.h"
#include "support/Clock.h"

using namespace services;

TEST(ScreenOrientation, IsRememberedForEachGame) {
  World world;
  auto* screen = BuildObject(R"([{"is": "ScreenOrientationController"}])")->Get<ScreenOrientationController>();
  screen->SaveGameScreenOrientation(GameOf("brellow").number, Orientation::Portrait);
  EXPECT_EQ(screen->SetSavedGameScreenOrientation(GameOf("brellow").number), Orientation::Portrait);
  EXPECT_TRUE(Display::Shared().IsPortrait());
  EXPECT_EQ(screen->GetGameScreenOrientation(GameOf("brellow").number), "Portrait");
  EXPECT_EQ(screen->SetSavedGameScreenOrientation(GameOf("quimbly").number), Orientation::LandscapeLeft);
  EXPECT_FALSE(Display::Shared().IsPortrait());

  EXPECT_TRUE(screen->CheckOrientationPopupEnabled());
  screen->DisableOrientationPopup();
  EXPECT_FALSE(screen->CheckOrientationPopupEnabled());
  Clock clock([] { return DateTime(2099, 1, 1).As(DateKind::Utc); });
  EXPECT_TRUE(screen->CheckOrientationPopupEnabled());
}

TEST(Swipes, AreToldFromFivePercentOfTheScreenOn) {
  World world;
  auto* swipes = BuildObject(R"([{"is": "SwipeController"}])")->Get<SwipeController>();
  int moves = 0, ends = 0;
  swipes->SwipeDetected.Subscribe(&world, [&](Vec2, Vec2, bool hasEnded) { ++(hasEnded ? ends : moves); });
  auto draw = [&](Vec2 way) {
    moves = ends = 0;
    Touch::Current().Drag({300, 300}, Vec2{300, 300} + way, 0.1f);
    world.Run(0.5f);
    return std::pair(moves > 0, ends);
  };
  EXPECT_EQ(draw({0, 35}), std::pair(false, 0));
  EXPECT_EQ(draw({30, 30}), std::pair(false, 0));
  EXPECT_EQ(draw({-37, 0}), std::pair(true, 1));
  EXPECT_EQ(draw({200, 10}), std::pair(true, 1));
}
