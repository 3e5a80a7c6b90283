#include "core/RemoteConfig.h"
#include "features/gifts/BonusNoMoneyController.h"
#include "models/PlayerBalanceModel.h"
#include "support/Line.h"
#include "support/Pages.h"
#include "support/Popups.h"
#include "support/Underway.h"

using namespace features::gifts;

namespace {
struct Gifts : Line {
  Gifts() : Line({.demo = false}) {}
};
}  // namespace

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
    size_t fortune, super;  // confirmed until then
  };
  const Case cases[] = {
      {"MYSTERY_BOX", PageId::GameSelector, 0, 0},
      {"SUPER_WHEEL", PageId::Purchase, 0, 0},
      {"SUPER_WHEEL", PageId::GameSelector, 0, 1},
      {"200", PageId::GameSelector, 0, 2},
      {"", PageId::GameSelector, 1, 2},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.currency);
    pages.place.page = each.page;
    casino.Answer("GET /api/v2/subscription/getBonusForOutOfCoins",
                  Json::Object({{"bonusCount", 2}, {"bonus_currency_type", each.currency}}));
    GetModel<PlayerBalanceModel>()->NoMoneyBalance.Raise();
    world.Run(5.1f);
    UntilIdle();
    EXPECT_EQ(casino.Seen("POST /api/v2/wheelOfFortune/confirmBonusBalance").size(), each.fortune);
    EXPECT_EQ(casino.Seen("POST /api/v2/superWheel/confirmBonusBalance").size(), each.super);
    EXPECT_EQ(popups.shown.size(), each.fortune + each.super);
  }
  FakeUnderway battle;  // nothing covers it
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
