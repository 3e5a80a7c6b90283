#include "core/Analytic.h"
#include "features/battles/BattleJourney.h"
#include "features/battles/BattleResults.h"
#include "shell/session/LogoutManager.h"
#include "support/LogEar.h"
#include "support/MuteBrowser.h"

// How it ended was told while the line was down: the history knows. Of a draw it names no winner.
TEST_F(BattleJourney, AResultThatNobodyHeardIsFoundInTheHistory) {
  for (bool isDraw : {false, true}) {
    if (!isDraw) OpenBattles();
    Tap("Buttons/Opponent", 0);
    ASSERT_TRUE(Until([&] { return Battle().IsRunning(); }));
    world->Run(0.5f);
    const BattleLoadData battle = *Battle().Battle();
    auto face = [](long long id) { return Json::Object({{"user_id", id}}); };
    Json past = Json::Object({{"startedAt", "{{now}}"},
                              {"winUserId", 0},
                              {"userProfile", face(battle.UserId)},
                              {"pairUserProfile", face(battle.PairUserId)}});
    if (isDraw) casino.Answer("GET /api/v2/battles/finished", Json::Object({{"items", Json::List({past})}}));
    casino.Break({.route = "GET /ws", .times = 3, .status = 502});
    casino.Break({.route = "POST /api/v2/battles/*/give-up", .status = 502, .lost = true});
    casino.Break({.route = "GET /api/v2/battles/finished", .status = 502});
    casino.HangUp("/ws", 1006);
    Tap("Widgets/GiveUp", 1);
    Tap("BattleQuestion/Buttons/Close", 0);
    ASSERT_TRUE(Until([&] { return At("BattleLost/Buttons/Ok") != nullptr; }));
    world->Run(1);
    EXPECT_EQ(Words("BattleLost/Title"), Term(isDraw ? "Battles_Feature_73" : "Battles_Feature_60"));
    EXPECT_EQ(Words("BattleLost/Window/Text").find(BeforeSum(isDraw ? "Battles_StakeBack" : "Battles_Cost")), 0u);
    Tap("BattleLost/Buttons/Ok", 1);
    ASSERT_TRUE(Until([&] { return CanTap("Buttons/Opponent"); }));
  }
}

// The casino is slow to say how his last battle ended, and the next one has begun by then.
TEST_F(BattleJourney, AnAnswerAboutTheLastBattleEndsNoOther) {
  OpenBattles();
  casino.Hold("GET /api/v2/battles/finished");
  auto last = Default<BidData>();
  last.UserId = CurrentPlayer();
  last.Status = StatusBidType::PAIRED;
  Results()->LookFor(last);
  ASSERT_TRUE(Until([&] { return Count("GET /api/v2/battles/finished") == 1; }));
  Tap("Buttons/Opponent", 0);
  ASSERT_TRUE(Until([&] { return Battle().IsRunning(); }));
  casino.Release();
  world->Run(2);
  EXPECT_TRUE(Battle().IsRunning());
}

// It went on while the client was closed, and he has won. The phone has kept it until he has read so.
TEST_F(BattleJourney, AResultIsToldAtTheNextStart) {
  Meet("leaves");
  BeginBattle();
  const BattleLoadData battle = *Battle().Battle();
  auto face = [](long long id) { return Json::Object({{"user_id", id}}); };
  Json past = Json::Object({{"startedAt", "{{now}}"},
                            {"winUserId", CurrentPlayer()},
                            {"winPrize", Json::Object({{"amount", 5}, {"type", "TYPE_10"}})},
                            {"userProfile", face(battle.UserId)},
                            {"pairUserProfile", face(battle.PairUserId)}});
  int reports = 0;
  Analytic::Sent.Subscribe(&*world, [&](const AnalyticEvent& event) { reports += event.name == "mq_battle_finish"; });
  Json next = past;  // the same two have met again, and he has lost
  next.Set("startedAt", "4000000000000").Set("winUserId", 1);
  for (bool isRead : {false, true}) {
    world->LoadScene("LoadingScene");
    casino.Answer("GET /api/v2/bids/current", Json::Object());
    casino.Answer("GET /api/v2/battles/finished", Json::Object({{"items", Json::List({next, past})}}));
    ASSERT_TRUE(Until([&] { return world->SceneName() == "LoadingScene"; }));
    ASSERT_TRUE(ArrivesInLobby());
    ASSERT_TRUE(Hears(Term("Battles_Won_title"))) << isRead;
    EXPECT_NE(Words("Universal/Window/Text").find(GameOf(battle.GameType).Title()), std::string::npos);
    if (isRead) AnswerPopup("Ok");
  }
  world->LoadScene("LoadingScene");
  ASSERT_TRUE(Until([&] { return world->SceneName() == "LoadingScene"; }));
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(8);
  EXPECT_NE(Words("Universal/Title"), Term("Battles_Won_title"));
  EXPECT_EQ(reports, 1);
}

// He goes on paying, and his time is up: he hears that he has lost, and his bank's page stays.
TEST_F(BattleJourney, WhoLosesWhilePayingGoesOnPaying) {
  MuteBrowser browser;
  auto* bank = BeginWhilePaying();
  Json end = Json::Object(
      {{"id", Battle().Battle()->Id}, {"gameType", "BRELLOW"}, {"winUserId", 1}, {"finishCode", "EXPIRED_FIRST_STEP"}});
  casino.Tell("/ws", Json::Object({{"type", "BATTLE_FINISH"}, {"data", end}}).Write());
  ASSERT_TRUE(Until([&] { return IsOver(); }));
  world->Run(1);
  Tap("BattleLost/Buttons/Ok", 1);
  EXPECT_FALSE(Battle().IsBusy());
  EXPECT_TRUE(bank->Page() && PageIs(PageId::Purchase));
}

// He is asked whether he leaves, and his stake is lost anyway before he answers.
TEST_F(BattleJourney, AnEndClosesTheQuestionWhetherHeLeaves) {
  Meet("leaves");
  BeginBattle();
  OpenPage(PageId::GameSelector);
  ASSERT_TRUE(Hears(BeforeSum("Battles_Leave")));
  Json end = Json::Object({{"id", Battle().Battle()->Id},
                           {"gameType", "ISTRELLE"},
                           {"winUserId", 1},
                           {"finishCode", "EXPIRED_FIRST_STEP"}});
  casino.Tell("/ws", Json::Object({{"type", "BATTLE_FINISH"}, {"data", end}}).Write());
  EXPECT_TRUE(Until([&] { return IsOver(); }));
}

// He has left, and is asked whether he goes back. Before he answers he has won: the question goes, and he hears of it.
TEST_F(BattleJourney, AResultIsToldToWhoHasLeft) {
  Meet("leaves");
  BeginBattle();
  long long id = Battle().Battle()->Id, me = CurrentPlayer();
  OpenPageAnyway(PageId::GameSelector);
  ASSERT_TRUE(Until([&] { return Popup() && Words("BattleQuestion/Title") == Term("Battles_Feature_65"); }));
  world->Run(1);
  EXPECT_FALSE(Battle().IsBusy());
  Json state = Json::Object({{std::to_string(me), Json::Object({{"previousStep", Json::Object({{"cumScore", 50}})}})}});
  Json end = Json::Object({{"id", id},
                           {"ownerUserId", me},
                           {"gameType", "ISTRELLE"},
                           {"winUserId", me},
                           {"winPrize", Json::Object({{"amount", 5}, {"type", "TYPE_10"}})},
                           {"finishCode", "EXPIRED_STEP"},
                           {"usersState", state}});
  size_t asked = Count("GET /api/v2/profile/balance");
  casino.Tell("/ws", Json::Object({{"type", "BATTLE_FINISH"}, {"data", end}}).Write());
  ASSERT_TRUE(Until([&] { return At("BattleWon/Buttons/Ok") != nullptr; }));
  world->Run(1);
  EXPECT_GT(Count("GET /api/v2/profile/balance"), asked);  // where his prize is
  Tap("BattleWon/Buttons/Ok", 1);
  EXPECT_FALSE(Popup());
}

// How his battle ended waits while he is at the cashier. There his session ends, and the next player hears nothing of
// it.
TEST_F(BattleJourney, AResultGoesWithItsPlayer) {
  Meet("leaves");
  BeginBattle();
  const long long id = Battle().Battle()->Id;
  OpenPageAnyway(PageId::GameSelector);
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  world->Run(1);
  OpenPage(PageId::Purchase);
  world->Run(0.5f);
  bool isTold = false;
  LogEar ear([&](const std::string& text) { isTold |= text.find("BATTLE_FINISH") != text.npos; });
  Json end = Json::Object({{"id", id}, {"gameType", "ISTRELLE"}, {"winUserId", 1}, {"finishCode", "EXPIRED_STEP"}});
  casino.Tell("/ws", Json::Object({{"type", "BATTLE_FINISH"}, {"data", end}}).Write());
  ASSERT_TRUE(Until([&] { return isTold; }));
  GetController<LogoutManager>()->Logout({});
  ASSERT_TRUE(Until([&] { return IsDemo(); }));
  Battle().CreateSSE();
  ASSERT_TRUE(Until([&] {  // as soon as the line stands
    casino.Tell("/ws", R"({"type": "ERROR", "data": "unknown"})");
    return Popup() && Words("Universal/Title") == Term("Battles_ErrorPopup_title");
  }));
  EXPECT_FALSE(IsOver());
}
