/*
 * Checks services that reach the device: vibration, the clipboard and the app's icon. Vibration is
 * read from the pulses that Haptics reports, stamped with the world's time; the clipboard's
 * answers come with a later step; and the icon's offer is seen in the popups. What the phone can
 * do is swapped in through Phone::Use and put back before the test ends.
 */
#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/phone/Phone.h"
#include "engine/device/Haptics.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "services/device/AppIconModifier.h"
#include "services/device/ClipboardController.h"
#include "services/device/VibrationManager.h"
#include "support/BuildObject.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/Popups.h"

using namespace services;

TEST(Vibration, RhythmsKeepTheirIntervalsAndTheSwitchCounts) {
  struct {
    BigWinVibrationType type;
    // Seconds from the start of the rhythm. LinearIncrease and Fan shrink their gaps, Fan by 0.025
    // each time: 0.375, 0.35, 0.325. FootballChant begins with two pulses at once.
    std::vector<double> pulses;
  } const cases[] = {
      {BigWinVibrationType::Normal, {0, 0.15, 0.3, 0.45}},
      {BigWinVibrationType::HorseStep, {0, 0.1, 0.3, 0.4, 0.6}},
      {BigWinVibrationType::LinearIncrease, {0, 0.39, 0.77, 1.14}},
      {BigWinVibrationType::Fan, {0, 0.375, 0.725, 1.05}},
      {BigWinVibrationType::FootballChant, {0, 0, 0.3, 0.6, 0.73, 0.86}},
  };
  World world;
  auto* manager = Object::New("Vibration", nullptr)->Add<VibrationManager>();
  world.Step(0.01f);
  std::vector<double> seen;
  Haptics::Shared().Played.Subscribe(manager, [&](Pulse) { seen.push_back(world.time.game); });
  for (const auto& [type, pulses] : cases) {
    seen.clear();
    manager->SelectBigWinType(type);
    double start = world.time.game;
    manager->PlayVibrationBigWin();
    // Small steps keep the error of a pulse's time well below the shortest gap, so the tolerance
    // can't hide a wrong interval.
    world.Run(1.3f, 0.005f);
    manager->StopVibration();
    // A rhythm may go on past the listed pulses, but with fewer the loop below would read beyond
    // the end.
    ASSERT_GE(seen.size(), pulses.size()) << NameOf(type);
    for (size_t i = 0; i < pulses.size(); ++i)
      EXPECT_NEAR(seen[i] - start, pulses[i], 0.031) << NameOf(type) << " " << i;
  }
  seen.clear();
  manager->SetActiveVibration(false);
  manager->PlayVibrationBigWin();
  manager->PlayVibration(1, 1);
  world.Run(1);
  EXPECT_TRUE(seen.empty());
  // The default of 1 shows that the 0 was really saved.
  EXPECT_EQ(Preferences::Shared().GetInt("IsActiveVibration", 1), 0);
}

TEST(Clipboard, AnswersEachQuestionOnceAndLater) {
  World world;
  auto* controller = Object::New("Clipboard", nullptr)->Add<ClipboardController>();
  std::string got;
  controller->ClipboardRead.Subscribe(controller, [&](std::string text) { got += text + ";"; });
  controller->CopyText("код");
  controller->StartGetText();
  controller->StartGetText();
  // The answer mustn't arrive within the call itself. Both questions then get one each, even
  // though they were asked in the same frame.
  EXPECT_EQ(got, "");
  world.Run(0.1f);
  EXPECT_EQ(got, "код;код;");
}

TEST(AppIcon, IsOfferedOnceAStartWhereItCanChange) {
  struct Changing : core::Phone {
    bool ChangesIcon() override { return true; }
  };
  World world;
  FakePlayer player;
  FakePopups popups;
  auto* remote = FakeRemoteConfig::Build();
  auto* icon = BuildObject(R"([{"is": "AppIconModifier"}])")->Get<AppIconModifier>();
  world.Step(0.01f);
  player.ModelUpdated.Raise();
  core::Phone::Use(std::make_unique<Changing>());
  // The same name twice must lead to one popup.
  for (int i = 0; i < 2; ++i) remote->Send({{"app_icon_name", "winter"}});  // a renewed session brings them again
  EXPECT_EQ(popups.shown.size(), 1u);
  EXPECT_FALSE(icon->IsCompleted());
  // The modifier counts as completed once the player has answered.
  popups.Press(1);
  EXPECT_TRUE(icon->IsCompleted());
  // Without the swapped phone the icon can't change, so the next modifier is completed without
  // asking and the count of popups stays at 1.
  core::Phone::Use(nullptr);
  auto* elsewhere = BuildObject(R"([{"is": "AppIconModifier"}])")->Get<AppIconModifier>();
  world.Step(0.01f);
  remote->Send({{"app_icon_name", "spring"}});
  EXPECT_TRUE(elsewhere->IsCompleted());
  EXPECT_EQ(popups.shown.size(), 1u);
}
