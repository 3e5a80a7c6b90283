/*
 * Tests two helpers of the shell: a mask that lets taps through only where its hole lies, and a
 * checker that reports a returning player to the analysts. The first builds a small screen from
 * JSON and taps it at places computed from the target. The second plays several starts of the
 * client, each with its own World, while the preferences and the fake clock carry over from start
 * to start.
 */
#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "engine/base/DateTime.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Touch.h"
#include "services/analytics/AnalyticSender.h"
#include "shell/spare/SceneHelpers.h"
#include "support/BuildObject.h"
#include "support/Clock.h"

using namespace shell;

namespace {

struct Recorder : IAnalytic {
  std::string heard;
  void Send(const AnalyticEvent& event) override { heard += event.name + " "; }
};

}  // namespace

TEST(Aids, OnlyTheHoleOfAMaskLetsAFingerThrough) {
  World world;
  auto* screen =
      Template::FromJson(*Json::Parse(R"({"rect": {"stretch": 0}, "components": [{"is": "Canvas"}], "children": [
    {"name": "Wanted", "rect": {"position": [200, 100], "size": [120, 60]}, "components": [{"is": "Image"}]},
    {"name": "Mask", "rect": {"stretch": 0},
     "components": [{"is": "MaskBacklight", "backgroundHole": "Mask/Hole", "button": "Mask/Button", "arrow": "Mask/Arrow"}],
     "children": [{"name": "Hole"}, {"name": "Button", "components": [{"is": "Image"}, {"is": "Button"}]},
                  {"name": "Arrow", "components": [{"is": "MaskBacklightArrow", "positionSide": "Up"}]}]}]})"))
          .Build(nullptr);
  int taps = 0;
  auto* mask = screen->GetBelow<MaskBacklight>();
  const Object* wanted = screen->Child("Wanted");
  mask->ButtonClicked.Subscribe(mask, [&] { ++taps; });
  auto tap = [&](Vec2 place) {
    Touch::Current().Tap(place);
    world.Run(0.2f);
  };
  tap(wanted->WorldCenter());
  EXPECT_EQ(taps, 0);
  mask->SetHoleRect(wanted);
  // Wanted is 120 by 60, so its edges lie 60 and 30 from its centre: (55, 25) falls inside the
  // hole and (70, 0) ten units outside. Only the first tap counts.
  tap(wanted->WorldCenter() + Vec2{55, 25});
  tap(wanted->WorldCenter() + Vec2{70, 0});
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(screen->Child("Mask/Arrow")->WorldCenter(), wanted->WorldCenter() + Vec2(0, 30));
}

TEST(Aids, APlayerWhoComesBackIsToldOnce) {
  for (const char* key : {"FirstLaunch_DateTime", "IsRetentionCheckedStatus"}) Preferences::Shared().Delete(key);
  DateTime now(2026, 5, 1, 12, 0, 0, DateKind::Utc);
  Clock clock([&] { return now; });
  auto startAfter = [&](double days) {
    World world;
    ControllersManager::Instance().RemoveAllControllers();
    auto recorder = std::make_shared<Recorder>();
    BuildObject(R"([{"is": "Analytic", "eventCountToSend": 1, "sendTimeCheck": 30}])")
        ->Get<AnalyticSender>()
        ->Register(recorder);
    // The days add up over the calls: 0, 0.9, 1.1, 4.1 and 16.1 since the first start. The event
    // goes out at 1.1, and the stored status keeps 4.1 silent.
    now = now.AddDays(days);
    BuildObject(R"([{"is": "AnalyticChecker"}])");
    world.Run(0.2f);
    return recorder->heard;
  };
  EXPECT_EQ(startAfter(0), "");
  EXPECT_EQ(startAfter(0.9), "");
  EXPECT_EQ(startAfter(0.2), "mq_retention ");
  EXPECT_EQ(startAfter(3), "");
  // With the status cleared, only the elapsed time can keep the last start silent.
  Preferences::Shared().Set("IsRetentionCheckedStatus", 0);
  EXPECT_EQ(startAfter(12), "") << "too late";
}
