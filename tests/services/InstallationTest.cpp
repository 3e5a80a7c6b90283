#include <gtest/gtest.h>

#include <tuple>

#include "core/Analytic.h"
#include "core/market/CountryContainer.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "services/device/FirstLoginChecker.h"

using namespace services;

TEST(Installation, IsToldOnceAndSoIsEachUpdate) {
  World world;
  auto* checker = Object::New("Checker", nullptr)->Add<FirstLoginChecker>();
  auto& prefs = CustomPrefsManager::Instance();
  prefs.ClearCommonPrefs();
  std::string events;
  Analytic::Sent.Subscribe(checker, [&](const AnalyticEvent& event) { events += event.name; });

  const std::tuple<const char*, const char*, const char*> starts[] = {
      {nullptr, "installed_just_now", "mq_install"},
      {nullptr, "", ""},  // the same version again
      {"0.9.9", "updated_just_now", "mq_update"},
      {"1.0", "updated_just_now", "mq_update"},
      {"no version", "updated_just_now", "mq_update"},
      {"7.0.3", "installed_just_now", "mq_install"},  // the small package gave way to the full one
      {"2.0.0", "", ""},
  };
  for (auto [before, news, event] : starts) {
    if (before) prefs.SetPrefValue("app_version", before, PrefsDataType::Common);
    checker->CheckAppInstallUpdate();
    checker->CheckAppInstallUpdate();  // the start before this one reached no server
    EXPECT_EQ(checker->News(), news) << (before ? before : "");
    checker->ForgetNews();
    checker->TrackAppInstallUpdate();
    checker->TrackAppInstallUpdate();
    EXPECT_EQ(std::exchange(events, ""), event);
  }
}
