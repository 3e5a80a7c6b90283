#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/pages/Underway.h"
#include "core/time/FreshTerms.h"
#include "core/time/ServerClock.h"
#include "engine/device/AppLifecycle.h"
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"

using namespace core;

namespace {

struct FreshTermsTest : testing::Test {
  static inline double now = 1000;
  double (*usual)() = std::exchange(FocusManager::Clock, [] { return now; });
  engine::World world;
  FocusManager* focus = engine::Object::New("Focus", nullptr)->Add<FocusManager>();
  int asked = 0;
  FreshTerms terms{[this] { ++asked; }};

  ~FreshTermsTest() override { FocusManager::Clock = usual; }
  int Pass(double seconds) {
    now += seconds;
    world.Step(static_cast<float>(seconds));
    return std::exchange(asked, 0);
  }
  void Touch() {
    engine::Touch::Current().Tap(engine::Vec2{640, 360});
    world.Run(0.1f);
  }
};

}  // namespace

// A page shows a price for an hour, and the client is minimised for a part of it.
TEST_F(FreshTermsTest, AreAskedForAgainWhenTheyAreOld) {
  terms.Renew();
  EXPECT_EQ(Pass(100), 1);  // nobody shows them: they grow old
  terms.Watch();
  terms.Heard();
  EXPECT_EQ(Pass(59), 1);
  EXPECT_EQ(Pass(2), 1);
  EXPECT_EQ(Pass(11), 1) << "no answer came";
  terms.Heard(ServerNow().AddSeconds(5));
  EXPECT_EQ(Pass(4), 0);
  EXPECT_EQ(Pass(3), 1) << "their own end has come";
  terms.Heard();
  engine::AppLifecycle::Shared().SetFocus(false);
  now += 3600;  // the world stands still
  engine::AppLifecycle::Shared().SetFocus(true);
  EXPECT_EQ(Pass(0.1), 1);
  terms.Heard();
  terms.Leave();
  terms.Follow();  // the page opens again while they are fresh
  EXPECT_EQ(Pass(59), 0);
  EXPECT_EQ(Pass(2), 1);
  terms.Leave();
  EXPECT_EQ(Pass(3600), 0);
}

// The phone lies open in the cashier, where his money moves on without it.
TEST_F(FreshTermsTest, NobodyAsksWhileHeIsAway) {
  std::vector<float> away;
  focus->FocusRegained.Subscribe(&world, [&](float seconds) { away.push_back(seconds); });
  int questions = 0;
  terms.Watch();
  for (int minute = 0; minute < 60; ++minute) {
    terms.Heard();
    questions += Pass(60.1);
  }
  EXPECT_LE(questions, 6);
  Touch();
  EXPECT_EQ(away.size(), 1u);
  EXPECT_NEAR(away.back(), 3606, 2);
  EXPECT_EQ(Pass(0.1), 1);

  // Automatic spins go on without a touch: he is there until a moment after the last of them.
  struct Spins : engine::Owner, IUnderway {
    bool on = true;
    bool IsUnderway() const override { return on; }
  } spins;
  RegisterUnderway(&spins);
  for (int minute = 0; minute < 60; ++minute) Pass(60);
  Touch();
  EXPECT_EQ(away.size(), 1u);
  for (int minute = 0; minute < 60; ++minute) Pass(60);
  spins.on = false;
  Pass(240);
  Touch();
  EXPECT_EQ(away.size(), 1u);
  Pass(301);
  Touch();
  EXPECT_EQ(away.size(), 2u);
}
