#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <optional>
#include <string>

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "engine/ui/UIExtensions.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/IPopupManager.h"
#include "shell/pages/IPageNavigator.h"
#include "standin/Casino.h"
#include "support/Finger.h"
#include "support/Frames.h"
#include "support/LogEar.h"

// The whole client against a casino of its own, from its first scene on, played with a finger:
//
//   using namespace shell;
//   TEST_F(Journey, ARefusedWithdrawalIsTold) {
//     ASSERT_TRUE(ArrivesInLobby());
//     casino.Break({.route = "POST /api/v2/payments/withdraw/transactions/start", .word = "SOMETHING_NEW"});
//     OpenPage(PageId::Withdraw);
//     ASSERT_TRUE(Until([&] { return At("Content/Method") != nullptr; }));  // frames pass until it stands there
//     Tap("Content/Method");                                                // fails if something covers it
//     Tap("Amount/Foot/Next");
//     Tap("Cards/List/Content/Item");
//     Tap("Cards/Foot/Next");
//     EXPECT_TRUE(Hears(Term("PayInPage_ErrorPopup_MainText")));
//     EXPECT_EQ(casino.Seen("POST /api/v2/payments/withdraw/transactions/start").size(), 1u);
//   }
//
// A path is the end of an object's path, such as "Amount/Foot/Next": `./look --tree page/Withdraw --balance 100` lists
// them. What the casino does is up to the test (standin/Casino.h): `Answer` from now on, `Break` the next one, `Hold`
// until `Release`.
struct Journey : testing::Test {
  standin::Casino casino;
  std::optional<PatientWorld> world;
  std::string missed;  // taps that reached something else: the test fails with them
  std::string broken;  // data that names what isn't there
  LogEar ear{[this](const engine::LogLine& line) {
    if (line.type == engine::LogType::Error && line.place.starts_with("Template.cpp")) broken += line.text + "\n";
  }};

  explicit Journey(standin::Options options = {.demo = false}) : casino(Behind(Front(), std::move(options))) {
    setenv("MARQUELL_SERVER", Front() ? Front() : casino.BaseUrl().c_str(), 1);
    world.emplace();
    engine::Touch::Current().Missed.Subscribe(&*world, [this](const std::string& what) { missed += what + "\n"; });
    world->LoadScene("LoadingScene");
  }
  ~Journey() override {
    EXPECT_EQ(missed, "");
    EXPECT_EQ(broken, "");
    world.reset();
    unsetenv("MARQUELL_SERVER");
  }
  // The address of a server that stands before the casino, and passes everything on to port 8080; usually none does.
  static const char* Front() { return std::getenv("MARQUELL_FRONT"); }
  static standin::Options Behind(const char* front, standin::Options options) {
    if (front) options.port = 8080;
    return options;
  }
  // Features come and go with folders of assets and with the market: other tests may have read templates with others.
  static void ReadAnew() {
    engine::Template::ForgetAll();
    engine::ForgetSharedAssets();
  }

  // Lets frames pass, as quickly as the casino answers, until something has happened. False if it doesn't.
  bool Until(const std::function<bool()>& condition, float frame = 1.0f / 30) {
    return RunUntil(*world, condition, frame);
  }
  bool ArrivesInLobby() {
    return Until([&] { return world->SceneName() == "MainScene"; }) &&
           Until([&] { return PageIs(core::PageId::GameSelector); });
  }
  bool PageIs(core::PageId page) const {
    auto* navigator = core::GetController<shell::IPageNavigator>();
    return navigator && navigator->CurrentPageId() == page;
  }
  void Enter() {  // from the lobby into the game of its first tile
    ASSERT_TRUE(Until([&] { return At("LobbyTile/Hit") != nullptr; }));
    world->Run(1);
    Tap("LobbyTile/Hit");
  }

  // What the client says that the player has.
  engine::Decimal Balance() const { return models::GetModel<models::PlayerBalanceModel>()->Balance(); }
  engine::Decimal Balance(core::MetaCurrency type) const {
    const auto& money = models::GetModel<models::PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
    return money ? money->GetAmountByType(type) : engine::Decimal(-1);
  }
  engine::Decimal Crystals() const { return Balance(core::Crystals); }
  bool MoneyAgrees() const { return Balance() == *engine::Decimal::Parse(casino.Balance()); }

  engine::Component* Popup() const {
    return dynamic_cast<engine::Component*>(core::GetController<services::IPopupManager>()->CurrentPopup());
  }

  // The object with this path. If there are several, as pages may have parts of the same names, the one that shows.
  engine::Object* At(std::string_view path) const {
    engine::Object* shown = world->At(path, engine::IsShown);
    return shown ? shown : world->At(path);
  }
  bool Sees(std::string_view path) const { return engine::IsShown(At(path)); }
  std::string Words(std::string_view path) const {  // what the text with this path says
    auto* object = At(path);
    auto* text = object ? object->Get<engine::Text>() : nullptr;
    return text ? text->GetText() : "";
  }
  void Tap(const engine::Object* object, float seconds = 0.6f) {
    ASSERT_TRUE(object);
    engine::Touch::Current().Tap(object);
    world->Run(seconds, 1.0f / 30);
  }
  // Once it stands there, nothing covers it and it takes taps, as a player would.
  void Tap(std::string_view path, float seconds = 0.6f) {
    SCOPED_TRACE(path);
    ComesInReach(*world, [&] { return At(path); });
    Tap(At(path), seconds);
  }
  // Waits for the popup that says this, and closes what the lobby has to tell besides.
  bool Hears(const std::string& words) {
    return Until([&] {
      for (const auto* text : Popup() ? Popup()->Host()->GetAllBelow<engine::Text>() : std::vector<engine::Text*>())
        if (text->GetText().find(words) != std::string::npos) return true;
      if (Popup()) core::GetController<services::IPopupManager>()->HidePopup(dynamic_cast<services::IPopup*>(Popup()));
      return false;
    });
  }
  // Taps a button of the present popup, or of the next one: "Ok" or "Close".
  void AnswerPopup(const std::string& button, float seconds = 1) {
    SCOPED_TRACE(button);
    auto wanted = [&] { return Popup() ? Popup()->Host()->Child("Buttons/" + button) : nullptr; };
    ASSERT_TRUE(Until([&] { return wanted() != nullptr; }));
    ComesInReach(*world, wanted);
    Tap(wanted(), seconds);
  }
};
