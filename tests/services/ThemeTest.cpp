#include <gtest/gtest.h>

#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Touch.h"
#include "models/GameData.h"
#include "play/keys/SpaceManager.h"
#include "services/theme/ColorThemeManager.h"
#include "services/theme/SkinManager.h"
#include "support/BuildObject.h"
#include "support/Frames.h"
#include "support/TinyServer.h"

using namespace services;

TEST(Theme, TheChoiceLastsOnThisDevice) {
  World world;
  auto* manager = Object::New("Theme", nullptr)->Add<ColorThemeManager>();
  int changes = 0;
  manager->ColorThemeChange.Subscribe(manager, [&] { ++changes; });
  bool usual = manager->IsNightTheme();  // in this market
  EXPECT_FALSE(Preferences::Shared().Has("IS_NIGHT_THEME"));
  const auto* before = &manager->Theme();
  manager->VoiceTriggerToggleTheme();
  manager->ChangeTheme(!usual);
  EXPECT_EQ(changes, 2);
  EXPECT_NE(&manager->Theme(), before);
  EXPECT_EQ(Object::New("Theme", nullptr)->Add<ColorThemeManager>()->IsNightTheme(), !usual);
}

TEST(Theme, WhatHasFadedStaysSoInAnotherTheme) {
  World world;
  auto* manager = Object::New("Theme", nullptr)->Add<ColorThemeManager>();
  auto* faded = BuildObject(R"([{"is": "Image"}, {"is": "Themed", "look": "scrim"}])")->Get<Image>();
  auto* shown = BuildObject(R"([{"is": "Image"}, {"is": "Themed", "look": "row"}])")->Get<Image>();
  faded->SetAlpha(0);
  Color before = shown->GetColor();
  manager->VoiceTriggerToggleTheme();
  EXPECT_EQ(faded->GetAlpha(), 0);
  EXPECT_NE(shown->GetColor(), before);
  EXPECT_GT(shown->GetAlpha(), 0);
}

TEST(Skin, TheStartWaitsForThePromotionsPicturesButNotForBrokenOnes) {
  TinyServer server([](const std::string& request) {
    return request.starts_with("GET /full") ? TinyServer::Ok(Bitmap(4, 4, Color{}).EncodePng())
                                            : TinyServer::Ok("no picture");
  });
  World world;
  auto* lobby = GetModel<LobbyModel>();
  auto* awaiter = Object::New("Gate", nullptr)->Add<LoadingAwaiter>();
  auto* skin = Object::New("Skin", nullptr)->Add<SkinManager>();
  world.Run(0.5f);
  EXPECT_FALSE(awaiter->IsComplete());
  std::string promo = R"({"visible": true, "fullImageUrl": ")" + server.url + R"(/full", "halfImageUrl": ")" +
                      server.url + R"(/half"})";
  lobby->Parse(ReqEvtArgs(ServiceRequests::promo.name, 200, promo), *Make(GET, ServiceRequests::promo));
  world.Step(0.01f);
  EXPECT_FALSE(awaiter->IsComplete());
  EXPECT_TRUE(RunUntil(world, [&] { return awaiter->IsComplete(); }));
  EXPECT_TRUE(skin->FullTileTex());
  EXPECT_FALSE(skin->HalfTileTex());
  // The next offer never stands behind the old one's picture.
  lobby->Parse(ReqEvtArgs(ServiceRequests::promo.name, 200, R"({"visible": true, "target": "BRELLOW"})"),
               *Make(GET, ServiceRequests::promo));
  EXPECT_FALSE(skin->FullTileTex());
  lobby->ResetModel();
}

TEST(SpaceKey, TapsForTheNewestAndNotTooOften) {
  struct Handler : Component, ISpaceHandler {
    int clicks = 0;
    void OnSpaceClick() override { ++clicks; }
  };
  World world;
  auto* manager = Object::New("Space", nullptr)->Add<play::SpaceManager>();
  auto *first = Object::New("A", nullptr)->Add<Handler>(), *second = Object::New("B", nullptr)->Add<Handler>();
  manager->AddController(first);
  manager->AddController(second);
  auto press = [&](float pause) {
    Touch::Current().KeyDown({"Space"});
    Touch::Current().KeyUp("Space");
    world.Run(pause, 0.05f);
  };
  press(0.1f);
  press(1);
  EXPECT_EQ(second->clicks, 1);
  second->Host()->Destroy();
  press(1);
  EXPECT_EQ(first->clicks, 1);
  manager->RemoveController(first);
  press(1);
  EXPECT_EQ(first->clicks, 1);
}
