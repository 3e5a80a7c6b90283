#include "core/RemoteConfig.h"
#include "engine/data/Localization.h"
#include "features/gifts/BonusNoMoneyController.h"
#include "features/gifts/LongPlayBonusController.h"
#include "models/PlayerBalanceModel.h"
#include "play/GamesManager.h"
#include "support/Clock.h"
#include "support/FakeRemoteConfig.h"
#include "support/Line.h"
#include "support/Pages.h"
#include "support/Popups.h"
#include "support/Underway.h"

using namespace features::gifts;

namespace {
struct Gifts : Line {
  Gifts() : Line({.demo = false}) {}
};

struct SomeGame : play::BetGame {
  void ResetBetGame() override {}
};
}  // namespace

TEST_F(Gifts, WhoHasOnlyBonusMoneyHasRunOut) {
  Object::New("Remote", nullptr)->Add<core::RemoteConfig>();
  auto* balance = GetModel<PlayerBalanceModel>();
  int told = 0;
  balance->NoMoneyBalance.Subscribe(&world, [&] { ++told; });
  balance->PlayerBalance.BonusMoneyTotalBalance = Decimal(41.5);
  balance->PlayerBalance.Balance = Decimal(0.1);
  balance->NoMoneyBonusCheck();
  EXPECT_EQ(told, 0);
  balance->PlayerBalance.Balance = Decimal(0.09);
  balance->NoMoneyBonusCheck();
  EXPECT_EQ(told, 1);
}

// Who has run out of money is given spins of the wheel that the casino names, unless he is just paying in.
TEST_F(Gifts, AnEmptyPurseBringsSpins) {
  Enter();
  FakePages pages;
  FakePopups popups;
  auto* home = Object::New("Gifts", nullptr);
  home->Add<core::RemoteConfig>();
  home->Add<BonusNoMoneyController>();
  world.Run(0.1f);
  struct Case {
    const char* currency;
    PageId page;
    size_t given;  // until then
    const char* text;
  };
  const Case cases[] = {
      {"MYSTERY_BOX", PageId::GameSelector, 0, ""},
      {"SUPER_WHEEL", PageId::Purchase, 0, ""},
      {"SUPER_WHEEL", PageId::GameSelector, 1, "BonusNoMoney_PopupTextSuper"},
      {"200", PageId::GameSelector, 2, "BonusNoMoney_PopupTextSuper"},
      {"", PageId::GameSelector, 3, "BonusNoMoney_PopupText"},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.currency);
    pages.place.page = each.page;
    casino.Answer("GET /api/v2/subscription/getBonusForOutOfCoins",
                  Json::Object({{"bonusCount", 2}, {"bonus_currency_type", each.currency}}));
    GetModel<PlayerBalanceModel>()->NoMoneyBalance.Raise();
    world.Run(5.1f);
    UntilIdle();
    for (const char* wheel : {"wheelOfFortune", "superWheel"})
      EXPECT_EQ(casino.Seen(std::string("POST /api/v2/") + wheel + "/confirmBonusBalance").size(), each.given);
    EXPECT_EQ(popups.shown.size(), each.given);
    if (each.given) EXPECT_EQ(popups.Last().text, engine::Term(each.text));
  }
  auto ask = [&](double won) {
    GetModel<PlayerBalanceModel>()->NoMoneyBalance.Raise();
    GetModel<PlayerBalanceModel>()->PlayerBalance.Balance += Decimal(won);
    world.Run(5.1f);
    UntilIdle();
    return popups.shown.size();
  };
  const size_t before = popups.shown.size();
  EXPECT_EQ(ask(12.5), before);  // he has won meanwhile
  FakeUnderway battle;           // nothing covers it
  GetModel<PlayerBalanceModel>()->NoMoneyBalance.Raise();
  world.Run(5.1f);
  UntilIdle();
  const size_t told = popups.shown.size();
  battle.isOn = false;
  world.Run(0.1f);
  EXPECT_EQ(popups.shown.size(), told + 1);
  popups.Press(0);
  EXPECT_EQ(pages.went, "SuperWheel ");
}

// Ten minutes without a long pause bring wheels. The request gets lost, and he takes a rest: they come all the same.
TEST_F(Gifts, WheelsForALongPlayOutlastAPause) {
  Enter();
  DateTime now = DateTime::UtcNow();
  Clock clock([&] { return now; });
  auto* remote = FakeRemoteConfig::Build();
  auto* home = Object::New("Gifts", nullptr);
  auto* games = home->Add<play::GamesManager>();
  auto* gifts = home->Add<LongPlayBonusController>();
  auto* game = home->Add<SomeGame>();
  int given = 0;
  gifts->BonusIssued.Subscribe(gifts, [&](const GivenWheels& wheels, auto) { given += wheels.Count; });
  world.Run(0.1f);
  // The casino's settings come only now, and it doesn't tell its terms at once.
  games->SetCurrentGame(game);
  casino.Break({.route = "GET /api/v2/subscription_bonus/long_play/config_param", .word = "SERVER_BUSY"});
  remote->Send({{"long_play_bonus_enabled", "true"}});
  UntilIdle();
  world.Run(2.1f);
  UntilIdle();
  auto play = [&](int pause) {
    now = now.AddSeconds(pause);
    casino.Turn(std::chrono::seconds(pause));
    game->PlayAnswered.Raise(Json::Object(), false);
    UntilIdle();
  };
  const std::string add = "POST /api/v2/subscription_bonus/long_play/add";
  for (int pause : {20, 20, 60}) play(pause);  // the last was too long: it begins anew
  casino.Break({.route = add, .body = "never done", .line = standin::Reply::Sent::Dropped});
  for (int i = 0; i < 22; ++i) play(29);
  EXPECT_EQ(casino.Seen(add).size(), 1u);
  for (int i = 0; i < 10; ++i) {  // it looks for them, and finds none
    world.Run(10);
    UntilIdle();
  }
  EXPECT_EQ(given, 0);
  play(300);
  EXPECT_EQ(casino.Seen(add).size(), 2u);
  EXPECT_EQ(given, 3);
}
