#include "features/vip/VipManager.h"

#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/time/ServerClock.h"
#include "features/vip/privileges/VipRuleTexts.h"
#include "support/Line.h"
#include "support/Pages.h"

using namespace features::vip;

namespace {

// A signed-in player whose profile and privileges a test writes.
struct VipPlayer : Line {
  FakePages pages;
  VipManager* vip = nullptr;
  std::string events;
  struct : Owner {
  } ear;  // gone before what it writes

  VipPlayer() : Line({.demo = false}) {
    Enter();
    vip = Object::New("Vip", nullptr)->Add<VipManager>();
    vip->VIPChanged.Subscribe(&ear, [this](VipStatus status) { events += NameOf(status) + " "; });
    vip->VipReset.Subscribe(&ear, [this] { events += "reset "; });
    UntilIdle();
  }
  void Become(const std::string& status) {
    casino.Answer("GET /api/v2/profile", Json::Object({{"subscription", Json::Object({{"vipStatus", status}})}}));
    vip->GetVipStatusDataFromServer();
    UntilIdle();
  }
};

DateTime In(double seconds) { return DateTime::Now().AddSeconds(seconds); }

}  // namespace

TEST_F(VipPlayer, TellsWhichGamesAreClosedToHim) {
  using enum VipStatus;
  struct Case {
    std::vector<VipStatus> open;
    std::optional<DateTime> forAll;
    bool silver, nobody, untold, demo;  // closed to these players
  };
  const Case cases[] = {
      {{GOLD}, {}, true, true, true, true},
      {{SILVER, GOLD}, In(3600), false, true, true, true},
      {{GOLD}, In(-60), false, false, false, true},
      {{None, GOLD}, {}, true, false, false, false},
      {{}, {}, true, true, false, true},
      {{}, In(-60), false, false, false, true},
  };
  auto check = [&](bool Case::* closed, const char* player) {
    for (const Case& each : cases) {
      LobbyGameInfo game;
      game.EnableStatuses = each.open;
      game.OpenTime = each.forAll;
      EXPECT_EQ(vip->IsGameLockedForVipStatus(&game), each.*closed) << player << " " << &each - cases;
    }
  };
  Become("SILVER");
  check(&Case::silver, "silver");
  Become("PLATINUM");  // unknown here
  check(&Case::nobody, "without a status");
  GetModel<PlayerModel>()->ResetModel();
  check(&Case::demo, "demo");
  GetModel<PlayerModel>()->SetToken("token", 5, false);  // before the casino tells his privileges
  check(&Case::untold, "untold");
}

TEST_F(VipPlayer, AnnouncesAnotherStatusButNotTheFirst) {
  Become("GOLD");
  events.clear();
  Become("SILVER");
  Become("");
  Become("GOLD");
  EXPECT_EQ(events, "SILVER None ");
  ASSERT_TRUE(vip->Privileges());
  casino.Hold("GET /api/v2/subscription/privileges");
  vip->GetVipStatusDataFromServer();
  GetModel<PlayerModel>()->ResetModel();
  casino.Release();
  UntilIdle();
  EXPECT_FALSE(vip->Privileges());  // what was on its way belonged to the player before
  EXPECT_EQ(events, "SILVER None reset ");
}

TEST_F(VipPlayer, TheNewestGameOfHisStatusIsTheLastThatHasOpened) {
  auto opened = [](const char* game, const Json& time) { return Json::Object({{"game", game}, {"open_time", time}}); };
  auto tell = [&](const Json& status) {
    Json games = Json::List({opened("GORVESSA", In(-7 * 86400).ToUnixMs()), opened("BRELLOW", In(-86400).ToUnixMs()),
                             opened("TRAVESSIN", In(86400).ToUnixMs()), opened("ISTRELLE", "soon")});
    Json access = Json::List({Json::Object({{"vip_status", status}, {"game_date", games}})});
    casino.Answer("GET /api/v2/subscription/privileges", Json::Object({{"gameAccessDate", access}}));
  };
  tell("GOLD");
  Become("GOLD");
  EXPECT_EQ(vip->LastAddedPageId(), GameOf("brellow").page);
  Become("SILVER");
  Become("SILVER");
  EXPECT_EQ(vip->LastAddedPageId(), PageId::None);
  tell(nullptr);
  Become("");
  Become("");
  EXPECT_EQ(vip->LastAddedPageId(), GameOf("brellow").page);
}

// Nobody knows whether the casino's month ends at midnight there, in Minsk or in Lagos: the earliest end is promised,
// by a date that he can't take for one in a year.
TEST(VipRecords, NoStatusIsPromisedForLongerThanItMayLast) {
  struct Case {
    const char *zone, *now, *month, *year;  // "UTC-3" is three hours east
  };
  for (const Case& one : {Case{"UTC-3", "31 Dec 2026 20:59", "until 31 December", "until 31 December"},
                          Case{"UTC-3", "31 Dec 2026 22:00", "until 1 January", "until 1 January"},
                          Case{"UTC-3", "01 Jan 2027 00:01", "until 31 January", "until 31 December"},
                          Case{"UTC-1", "28 Feb 2027 23:30", "until 1 March", "until 31 December"},
                          Case{"UTC5", "31 Jan 2027 23:30", "until 31 January", "until 31 December"},
                          Case{"UTC5", "01 Feb 2027 01:00", "until 28 February", "until 31 December"}}) {
    SCOPED_TRACE(std::string(one.zone) + " " + one.now);
    setenv("TZ", one.zone, 1);
    tzset();
    SyncServerTime("Day, " + std::string(one.now) + ":00 GMT");
    auto rule = Default<UserSubscriptionRule>();
    rule.daysPeriod = "MONTH_END";
    EXPECT_EQ(DurationOf(rule), one.month);
    rule.daysPeriod = "YEAR_END";
    EXPECT_EQ(DurationOf(rule), one.year);
  }
  unsetenv("TZ");
  tzset();
}

// Whoever has a status renews it from its end on: no day is offered that has long been his.
TEST(VipRecords, AStatusIsRenewedFromItsEnd) {
  SyncServerTime("Day, 12 Jan 2027 12:00:00 GMT");
  auto rule = Default<UserSubscriptionRule>();
  rule.VipStatus = "GOLD";
  rule.daysPeriod = "MONTH_END";
  auto& own = GetModel<ProfileModel>()->ProfileData.subscription;
  for (auto [end, next] : {std::pair("2027-03-03", "until 31 March"), {"2027-01-31T23:59:59Z", "until 28 February"}}) {
    own = ReadRecord<UserSubscriptionData>(Json::Object({{"vipStatus", "GOLD"}, {"endTime", end}}));
    EXPECT_EQ(DurationOf(rule), next);
  }
  rule.VipStatus = "DIAMOND";
  EXPECT_EQ(DurationOf(rule), "until 31 January");
  own.reset();
}

TEST(VipRecords, WhatTheCasinoSaysWrongCostsThatEntryAlone) {
  auto read = [](const char* text) { return ReadRecord<VipStatusPopupProgressData>(*Json::Parse(text)); };
  auto data = read(R"({"nextMonthVipStatus": "PLATINUM",
    "progressEntries": [{"currencyType": "crystal", "maxAmount": 5}, {"currencyType": "STAR"}, {"currencyType": "SECRET_WHEEL_X2"}],
    "metaMoneyProgressEntries": [{"type": "TYPE_20", "maxAmount": 10.9, "currentAmount": 2.5}],
    "intervalProgressEntries": [{"intervals": [{"minAmount": 0, "maxAmount": 100}, {"minAmount": 500, "maxAmount": null}]}]})");
  ASSERT_EQ(data.BonusPackItem.size(), 3u);
  EXPECT_EQ(data.BonusPackItem[0].CurrencyType, PrizeIconType::MetaCrystal);
  EXPECT_EQ(data.BonusPackItem[1].CurrencyType, PrizeIconType::SecretWheel);
  EXPECT_EQ(data.BonusPackItem[2].MaxAmount, 10);
  EXPECT_FALSE(data.NextMonthVipStatus);
  EXPECT_EQ(data.UserDailySumBets[0].MilestoneProgressData.MaxValueSlider, 550);

  auto rules = ReadRecord<UserSubscriptionPrivilegesData>(*Json::Parse(R"({"bonusInappEnabled": {"SUPER_WHEEL": true,
    "SECRET_WHEEL_3": false}, "userSubscriptionRule": {"params": [{"days_period": "MONTH_END", "value": "abc"}]}})"));
  EXPECT_TRUE(rules.BonusInappEnabled.SuperWheel);
  EXPECT_TRUE(rules.BonusInappEnabled.SecretWheels.contains("SECRET_WHEEL_3"));
  EXPECT_EQ(rules.UserSubscriptionRule.params[0].DaysPeriod(), -1);
  EXPECT_EQ(rules.UserSubscriptionRule.params[0].Value, 0);
}
