#include <gtest/gtest.h>

#include "engine/files/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "features/demolimit/DemoGamesLimitController.h"
#include "support/FakePlayer.h"

using namespace features::demolimit;

// A guest plays fifty spins, however often he starts the client.
TEST(DemoLimit, OutlastsTheClient) {
  engine::Preferences::Shared().Delete(DemoGamesLimitController::SpinsCountKey);
  int played = 0;
  for (int start = 0; start < 3; ++start) {
    World world;
    FakePlayer guest;
    auto* limit =
        Template::FromJson(
            *Json::Parse(R"({"components": [{"is": "DemoGamesLimitController", "mode": "PartiallyLimited"}]})"))
            .Build<DemoGamesLimitController>(nullptr);
    world.Step(0.1f);
    for (int spin = 0; spin < 20 && limit->IsDemoGameAvailable(); ++spin, ++played) limit->IncreasePlayedSpins();
  }
  EXPECT_EQ(played, DemoGamesLimitController::demoSpinsLimit);
}
