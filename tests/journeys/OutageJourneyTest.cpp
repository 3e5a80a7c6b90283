/*
 * Plays four stories of a player through an outage in which every request gets the same bad
 * answer, once for each of the four kinds of answer at the end of the suite. A story brings the
 * client to some point, breaks the casino, lets ten minutes pass in steps and heals it. GoesOn
 * then acts for the player until things are as they should be. Popup texts gather in one string
 * throughout, so a check at the end also covers what was shown earlier. The last test stands
 * apart: it spoils just three routes, and before the client starts.
 */
#include "core/FocusManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "features/battles/BattleJourney.h"
#include "features/piggybank/PiggyBankController.h"
#include "models/LobbyModel.h"
#include "play/BetGameProxy.h"

using namespace core;

namespace {

// For ten minutes the casino, or whoever stands before it, has the same answer for everything.
struct Outage {
  const char* name;
  standin::Fault answer;
};
// GoogleTest finds this by the argument's type and prints the name in failures instead of the raw
// bytes of the struct.
void PrintTo(const Outage& outage, std::ostream* out) { *out << outage.name; }

struct OutageJourney : BattleJourney, testing::WithParamInterface<Outage> {
  // The clock is a static pointer that outlives the fixture, so the former one is kept here and
  // the destructor puts it back.
  double (*usual)() = std::exchange(FocusManager::Clock, [] { return Time().real; });
  std::string read;  // what popups say meanwhile
  ~OutageJourney() override { FocusManager::Clock = usual; }

  // Adds each text of the open popup once. A text that is contained in what was already read is
  // left out too, so a popup that stays open for many steps doesn't repeat itself.
  void Listen() {
    for (const auto* text : Popup() ? Popup()->Host()->GetAllBelow<Text>() : std::vector<Text*>())
      if (read.find(text->GetText()) == read.npos) read += text->GetText() + "\n";
  }
  // Steps are short because popups are read only between them. Pass(60) makes 240 steps, and 0.25
  // is exact in binary, so the sum doesn't drift.
  void Pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.25f) {
      world->Step(0.25f);
      Listen();
    }
  }
  void BreakDown() {
    standin::Fault fault = GetParam().answer;
    fault.times = -1;
    casino.Break(fault);
    WaitForTheEnd();
  }
  // Needs a fault that is already set and lasts until Heal. BreakDown sets one, and a test that
  // needs its own order of faults calls this directly.
  void WaitForTheEnd() {
    const size_t before = Count("*");
    for (int minutes = 0; minutes < 10; ++minutes) {
      Pass(60);
      GetController<FocusManager>()->OnAction();  // he is there, and waits
    }
    // Fewer than 200 requests in ten minutes means fewer than 20 a minute on average, so retries
    // have to be spaced out.
    EXPECT_LT(Count("*") - before, 200u);
    casino.Heal();
    const size_t now = Count("*");
    Pass(1);
    EXPECT_LT(Count("*") - now, 12u) << "it is met by a pile of questions";
    EXPECT_FALSE(IsDemo());
    EXPECT_EQ(read.find(Term("SessionEnded")), read.npos);
  }
  // Closes what he has read, or lets it be repeated, until it has happened.
  bool GoesOn(const std::function<bool()>& until, const std::function<void()>& wish = {}) {
    // Reading comes before tapping, since the tap may close the popup. While there is an Ok
    // button, even one out of reach, the wish isn't carried out.
    return Until([&] {
      Listen();
      if (Object* ok = Popup() ? Popup()->Host()->Child("Buttons/Ok") : nullptr) {
        if (IsInReach(ok)) Touch::Current().Tap(ok);
      } else if (wish) {
        wish();
      }
      return until();
    });
  }
};

}  // namespace

// What he reads is true, and everything goes on without a new start.
TEST_P(OutageJourney, TakesNothingFromWhoWaits) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(3);
  BreakDown();
  EXPECT_TRUE(PageIs(PageId::GameSelector));
  EXPECT_EQ(read, "") << "he has asked for nothing";

  OpenPage(PageId::Purchase);
  ASSERT_TRUE(Until([&] { return Sees("Content/Method"); }));
  BreakDown();
  EXPECT_TRUE(GoesOn([&] { return PageIs(PageId::Purchase) && Sees("Content/Method"); }));
  EXPECT_TRUE(MoneyAgrees());
}

TEST_P(OutageJourney, TakesNoFreeSpins) {
  ASSERT_TRUE(ArrivesInLobby());
  const PageId page = GameOf("brellow").page;
  OpenPage(page);
  ASSERT_TRUE(Until([&] { return CanTap("HUD/Plate/Spin/Play"); }));
  casino.Force("brellow", "free-spins");
  Tap("HUD/Plate/Spin/Play");
  auto left = [] { return play::BetGameProxy::FreeSpinsWaiting(GameOf("brellow").number); };
  // The first play is the paid spin that wins the series. A second one shows that the series is
  // running, so the outage falls into the middle of it.
  ASSERT_TRUE(GoesOn([&] { return left() > 0 && Count("POST /api/v2/brellow/play") > 1; }));
  BreakDown();
  EXPECT_GT(left(), 0);
  EXPECT_EQ(read.find(Term("RoundMayWait")), read.npos) << "his free spins wait, not only a win";
  EXPECT_TRUE(GoesOn([&] { return left() == 0 && CanTap("HUD/Plate/Spin/Play") && MoneyAgrees(); },
                     [&] {
                       // He may have been led back to the lobby, so the game is opened again
                       // before its button is tapped.
                       Object* play = At("HUD/Plate/Spin/Play");
                       if (PageIs(PageId::GameSelector)) OpenPage(page);
                       else if (left() > 0 && CanTap("HUD/Plate/Spin/Play") && IsInReach(play))
                         Touch::Current().Tap(play);
                     }))
      << read;
  for (const auto& call : casino.Seen("POST /api/v2/brellow/play"))
    EXPECT_EQ((*Json::Parse(call.body))["bet"].Text(), "1");
}

TEST_P(OutageJourney, LeavesNoOrderUntold) {
  ASSERT_TRUE(ArrivesInLobby());
  auto* piggy = GetController<features::piggybank::PiggyBankController>();
  ASSERT_TRUE(Until([&] { return piggy->Data().Balance > 0; }));
  world->Run(3);
  const char* route = "POST /api/v2/piggy-bank/withdraw";
  casino.Break({.route = route, .status = 502, .lost = true});  // it is paid, and nobody says so
  standin::Fault fault = GetParam().answer;
  fault.times = -1;
  casino.Break(fault);
  // Empty means that no callback has come. An answer without a sum becomes 0, which ends the
  // waiting but fails the comparison with 12.40.
  std::optional<Decimal> paid;
  piggy->BreakPiggyTransaction([&](const std::optional<Decimal>& sum) { paid = sum.value_or(0); });
  WaitForTheEnd();
  EXPECT_TRUE(GoesOn([&] { return paid && MoneyAgrees(); })) << read;
  EXPECT_EQ(paid, Decimal::Parse("12.40")) << read;
  // The outcome has to be learned without sending the order a second time.
  EXPECT_EQ(Count(route), 1u);
}

TEST_P(OutageJourney, LosesNoBattle) {
  BeginBattle();
  BreakDown();
  EXPECT_TRUE(GoesOn([&] { return IsOver(); },
                     [&] {
                       Object* play = At("BattleHud/Plate/Spin/Play");
                       if (play && IsInReach(play)) Touch::Current().Tap(play);
                     }))
      << read;
}

// The names become part of the test names, where GoogleTest takes no blanks or punctuation.
INSTANTIATE_TEST_SUITE_P(Of, OutageJourney,
                         testing::Values(Outage{"Maintenance", {.word = "MAINTENANCE"}},
                                         Outage{"AGateway", {.status = 502, .body = "<html>Bad gateway</html>"}},
                                         Outage{"AWall", {.status = 403, .body = "Forbidden"}},
                                         Outage{"TheLine", {.line = standin::Reply::Sent::Dropped}}),
                         [](const auto& one) { return std::string(one.param.name); });

// Whatever a start didn't get is asked for until it comes.
TEST(OutageAtTheStart, IsMadeUpFor) {
  // GoogleTest's fixtures are abstract until TestBody is defined. The empty one allows a journey
  // as a local object, whose faults are set before it arrives.
  struct Member : Journey {
    void TestBody() override {}
  } his;
  his.casino.Break({.route = "GET /api/v2/lobby", .times = 3, .word = "MAINTENANCE"});
  his.casino.Break({.route = "POST /api/v2/config", .times = 3, .status = 502});
  his.casino.Break({.route = "GET /api/v2/piggy-bank/balance-info", .times = 3, .status = 502});
  ASSERT_TRUE(his.ArrivesInLobby());
  // One condition for each broken route: the lobby's games, the remote config and the piggy bank's
  // balance.
  EXPECT_TRUE(his.Until([&] {
    return models::GetModel<models::LobbyModel>()->HasGames() &&
           Remote<Json>(RemoteConfigParam::PersonalAgreements)["enabled"].Bool() &&
           GetController<features::piggybank::PiggyBankController>()->Data().Balance > 0;
  }));
  EXPECT_FALSE(his.Popup()) << "he has asked for nothing";
}
