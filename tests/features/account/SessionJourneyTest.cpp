#include "api/requests/ServiceRequests.h"
#include "core/games/Game.h"
#include "engine/data/Localization.h"
#include "engine/files/SecureStorage.h"
#include "models/PlayerModel.h"
#include "support/GameJourney.h"
#include "support/LostSession.h"

using namespace core;
using engine::Term;

// His session is renewed every few minutes, at each start and after each sign-in. Only the casino's own word about it
// ends it: whatever else is answered then, by whoever stands before the casino, it stays his.
namespace {

struct Disturbance {
  const char* name;
  standin::Fault answer;
  bool isLost = false;  // no answer of the casino's: he is asked to repeat it
};
const Disturbance disturbances[] = {
    {"maintenance", {.word = "MAINTENANCE"}},
    {"maintenance, forbidden", {.word = "MAINTENANCE", .status = 403}},
    {"a blank refusal", {.status = 403, .body = " "}},
    {"a gateway's word", {.status = 403, .body = "Forbidden"}},
    {"a gateway's page", {.status = 403, .body = "<html><h1>Forbidden</h1></html>"}},
    {"a fault of its books", {.word = "DB_ERROR"}},
    {"a gateway alone", {.status = 502, .body = "<html>Bad gateway</html>"}, true},
};

struct SessionJourney : GameJourney {
  explicit SessionJourney(standin::Options options = {.demo = false}) : GameJourney(std::move(options)) {}

  static std::string Kept() { return engine::SecureStorage::Shared().Get(models::PlayerModel::refreshTokenPrefsKey); }
  void Disturb(const Disturbance& one, int times = 1) {
    standin::Fault fault = one.answer;
    fault.route = "POST /api/v2/auth/refresh";
    fault.times = times;
    casino.Break(fault);
  }
  void Restart() {
    world->LoadScene("LoadingScene");
    ASSERT_TRUE(Until([&] { return world->SceneName() == "LoadingScene"; }));
  }
  bool IsHis(const std::string& session) const { return !IsDemo() && Kept() == session; }
};

}  // namespace

TEST_F(SessionJourney, OutlivesWhatIsAnsweredInItsPlace) {
  ASSERT_TRUE(ArrivesInLobby());
  const std::string session = Kept();
  shell::OpenPageAnyway(GameOf("brellow").page);
  for (const Disturbance& one : disturbances) {
    SCOPED_TRACE(one.name);
    ASSERT_TRUE(Until([&] { return CanPlay(); }));
    world->Run(30, 0.5f);  // its token has served
    Disturb(one);
    casino.Force("brellow", "lose");
    const size_t plays = casino.Seen("POST /api/v2/brellow/play").size();
    Tap(Play());
    if (one.isLost) AnswerPopup("Ok");  // the reels have stopped: nothing was bet
    EXPECT_TRUE(Until([&] { return CanPlay(); }));
    EXPECT_EQ(casino.Seen("POST /api/v2/brellow/play").size(), plays + !one.isLost);
    EXPECT_TRUE(IsHis(session));
    EXPECT_TRUE(PageIs(GameOf("brellow").page));
  }
  for (const Disturbance& one : disturbances) {
    SCOPED_TRACE(one.name);
    Disturb(one);
    Restart();
    AnswerPopup("Ok");  // "Retry"
    ASSERT_TRUE(ArrivesInLobby());
    EXPECT_TRUE(IsHis(session));
  }
  // Nobody stands before a closed door for ever. What he does as a guest costs him nothing.
  Disturb(disturbances[0], 2);
  Restart();
  AnswerPopup("Ok");
  ASSERT_TRUE(Hears(Term("CasinoClosed")));
  AnswerPopup("Close");
  ASSERT_TRUE(ArrivesInLobby());
  EXPECT_TRUE(IsDemo());
  casino.Break({.route = "GET /api/v2/lobby", .word = "INCONSISTENT_TOKENS"});  // the guest's
  api::Ask(api::ServiceRequests::lobby);
  ASSERT_TRUE(Hears(Term("SomethingGoesWrong")));
  AnswerPopup("Ok", 3);
  EXPECT_EQ(Kept(), session);
  Restart();
  ASSERT_TRUE(ArrivesInLobby());
  EXPECT_TRUE(IsHis(session));
}

// The casino ends it while the lobby still loads.
TEST_F(SessionJourney, EndsBeforeTheLobbyIsThereWithAReason) {
  ASSERT_TRUE(ArrivesInLobby());
  const char* tiles = "GET /api/v2/lobby/tiles";
  casino.Break({.route = tiles, .word = "SESSION_EXPIRED", .status = 403});
  casino.Hold(tiles);
  Restart();
  ASSERT_TRUE(Until([&] { return !casino.Seen("POST /api/v2/auth/refresh").empty(); }));
  Disturb({"", {.word = "SESSION_EXPIRED", .status = 403}});
  casino.Release(tiles);
  ASSERT_TRUE(ArrivesInLobby());
  EXPECT_TRUE(IsDemo());
  ASSERT_TRUE(Hears(Term("SessionEnded")));
  AnswerPopup("Ok");
  EXPECT_TRUE(Until([&] { return shell::VisiblePage() == PageId::Login; }));
}

// The casino ends it while his client is closed.
TEST_F(SessionJourney, EndsAtAStartWithAReason) {
  for (auto [word, sentence] : {std::pair("SESSION_EXPIRED", "SessionEnded"),
                                {"BLOCKED_USER", "NetworkError1"},
                                {"INACTIVE_USER", "SessionClosed"},
                                {"PASSWORD_CHANGED", "NetworkError0"}}) {
    SCOPED_TRACE(word);
    ASSERT_TRUE(ArrivesInLobby());
    for (bool isMember : {true, false}) {
      EXPECT_EQ(IsDemo(), !isMember);
      Disturb({"", {.word = word, .status = 403}});
      Restart();
      if (isMember) {
        ASSERT_TRUE(Hears(Term(sentence)));
        AnswerPopup("Ok");
      }
      ASSERT_TRUE(ArrivesInLobby());
      EXPECT_TRUE(IsDemo());
    }
    world->Run(1);
    api::Ask(api::SignInRequests::Login("player@example.org", "lion2026", ""));
    ASSERT_TRUE(Until([] { return !IsDemo(); }));
    Restart();
  }
}
