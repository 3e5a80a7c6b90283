#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/FreshTerms.h"
#include "core/time/ServerClock.h"
#include "engine/scene/World.h"

using namespace core;

// A page shows a price for an hour, and the client is minimised for a part of it.
TEST(FreshTermsTest, AreAskedForAgainWhenTheyAreOld) {
  static double now = 1000;
  auto* usual = std::exchange(FocusManager::Clock, [] { return now; });
  engine::World world;
  auto* focus = engine::Object::New("Focus", nullptr)->Add<FocusManager>();
  int asked = 0;
  FreshTerms terms{[&] { ++asked; }};
  auto pass = [&](double seconds) {
    now += seconds;
    world.Step(static_cast<float>(seconds));
    return std::exchange(asked, 0);
  };
  terms.Renew();
  EXPECT_EQ(pass(100), 1);  // nobody shows them: they grow old
  terms.Watch();
  terms.Heard();
  EXPECT_EQ(pass(59), 1);
  EXPECT_EQ(pass(2), 1);
  EXPECT_EQ(pass(11), 1) << "no answer came";
  terms.Heard(ServerNow().AddSeconds(5));
  EXPECT_EQ(pass(4), 0);
  EXPECT_EQ(pass(3), 1) << "their own end has come";
  terms.Heard();
  now += 3600;  // minimised: the world stands still
  focus->FocusRegained.Raise(3600);
  EXPECT_EQ(pass(0.1), 1);
  terms.Heard();
  terms.Leave();
  terms.Follow();  // the page opens again while they are fresh
  EXPECT_EQ(pass(59), 0);
  EXPECT_EQ(pass(2), 1);
  terms.Leave();
  EXPECT_EQ(pass(3600), 0);
  FocusManager::Clock = usual;
}
