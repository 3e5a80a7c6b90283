#include "api/DuplicateRequestsManager.h"
#include "api/RecurringRequestsManager.h"
#include "api/requests/AccountRequests.h"
#include "core/Analytic.h"
#include "engine/base/LogMask.h"
#include "engine/data/Localization.h"
#include "engine/device/Network.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "services/push/PushTopicManager.h"
#include "services/userlog/PersonalData.h"
#include "shell/network/InternetConnectionPopupController.h"
#include "shell/network/NetworkErrorsManager.h"
#include "shell/session/LogoutManager.h"
#include "support/Line.h"
#include "support/LogEar.h"
#include "support/Pages.h"
#include "support/Popups.h"

using namespace shell;

namespace {

struct Reactions : Line {
  FakePopups popups;
  // Members are made in the order they are declared, so this object must stand before the managers
  // that are added to it.
  Object* managers = Object::New("Reactions", nullptr);
  NetworkErrorsManager* errors = managers->Add<NetworkErrorsManager>();
  LogoutManager* session = managers->Add<LogoutManager>();
  Reactions() {
    managers->Add<InternetConnectionPopupController>();
    Enter();
  }
  // Empties the record as it reads it, so each call tells only of popups since the call before.
  // Each text is followed by a space, which expected values must have too.
  std::string Shown() {
    std::string texts;
    for (const auto& popup : popups.shown) texts += popup->text + " ";
    popups.shown.clear();
    return texts;
  }
};

}  // namespace

TEST_F(Reactions, WordsOfTheCasinoReachThePlayer) {
  std::string events;
  // These listeners change the outcome: an event that somebody hears needs no popup. Without them
  // the same three words give the common sentence, as
  // ARefusalThatNobodyExplainsHasTheCommonSentence shows.
  errors->TrialBetsEnded.Subscribe(session, [&] { events += "trial "; });
  errors->GameLocked.Subscribe(session, [&] { events += "locked "; });
  errors->JackpotChanged.Subscribe(session, [&](bool known) { events += known ? "jackpot " : "no-jackpot "; });
  auto text = [](const char* term) { return Localization::Instance().FindTranslation(term).value_or(term) + " "; };
  // Where an answer holds several words, one decides: INVALID_BET goes before MONEY_NOT_ENOUGH,
  // SERVER_ERROR keeps the trial event from being raised, and passwordChanged silences
  // BET_NOT_NULL. Words are compared whole, for META_MONEY_NOT_ENOUGH contains MONEY_NOT_ENOUGH
  // and yet has its own text. A word that nobody knows shows nothing.
  const std::tuple<const char*, std::string, const char*> answers[] = {
      {"BET_NOT_NULL", text("SomethingGoesWrong"), ""},
      {"BET_NOT_NULL passwordChanged", "", ""},
      {"SERVER_ERROR NO_TRIAL_BETS", text("SomethingGoesWrong"), ""},
      {"NO_TRIAL_BETS", "", "trial "},
      {"GAME_LOCKED_ERROR", text("NetworkError2"), "locked "},
      {"MONEY_NOT_ENOUGH INVALID_BET", text("NetworkError3"), ""},
      {"MONEY_NOT_ENOUGH", text("NetworkError16"), ""},
      {"META_MONEY_NOT_ENOUGH", text("Battles_Feature_26"), ""},
      {"SELF_JACKPOT_CHANGED", "", "jackpot "},
      {"SELF_JACKPOT_NOT_CONFIGURED", "", "no-jackpot "},
      {"SOMETHING_NEW", "", ""},
  };
  for (const auto& [words, popup, event] : answers) {
    casino.Break({.route = "GET /api/v2/a", .word = words});
    Ask("a");
    UntilIdle();
    EXPECT_EQ(Shown(), popup) << words;
    EXPECT_EQ(std::exchange(events, ""), event) << words;
  }
}

// A message of the casino may hold any word. Only where errors stand does it tell the client something.
TEST_F(Reactions, AWordInAMessageIsNoError) {
  // The number is how many popups the body must cause: none for a word in a title or text, one for
  // a word under errors or in the status.
  const std::pair<const char*, size_t> answers[] = {
      {R"({"messages":[{"title":"PASSWORD_CHANGED"}],"text":"Who reads PASSWORD_CHANGED"})", 0},
      {R"({"errors":[{"message":"BLOCKED_USER"}]})", 1},
      {R"({"status":"WRONG_PASSWORD"})", 1},
  };
  for (const auto& [body, told] : answers) {
    casino.Answer("GET /api/v2/a", *Json::Parse(body));
    Ask("a");
    UntilIdle();
    EXPECT_EQ(popups.shown.size(), told) << body;
    popups.shown.clear();
  }
  // The first body names PASSWORD_CHANGED, which as an error would have started a sign-out.
  EXPECT_FALSE(session->IsRunning());
}

// Who asks quietly has no popups, but the analysts hear of refusals, and a player who is signed out reads why.
TEST_F(Reactions, QuietQuestionsAreSilentOnlyForThePlayer) {
  std::string reports;
  Analytic::Sent.Subscribe(session, [&](const AnalyticEvent& event) { reports += event.name + " "; });
  FakePages pages;
  for (const char* word : {"BLOCKED_USER", "PASSWORD_CHANGED"}) {
    casino.Break({.route = "GET /api/v2/a", .word = word});
    // The flag is set after Ask returns, and still counts, since the answer is handled only while
    // UntilIdle runs.
    Ask("a")->isQuiet = true;
    UntilIdle();
    EXPECT_NE(std::exchange(reports, "").find("mq_response_error_BadRequest "), std::string::npos);
    // The comparison gives 0 for BLOCKED_USER and 1 for PASSWORD_CHANGED, the one word that signs
    // the player out.
    EXPECT_EQ(popups.shown.size(), word == std::string_view("PASSWORD_CHANGED"));
  }
  EXPECT_TRUE(Until([&] { return !session->IsRunning(); }));
  EXPECT_EQ(casino.Seen("POST /api/v2/auth").size(), 2u);
}

TEST_F(Reactions, ARefusalThatNobodyExplainsHasTheCommonSentence) {
  for (const char* word : {"NO_TRIAL_BETS", "SELF_JACKPOT_CHANGED", "SELF_JACKPOT_NOT_CONFIGURED"}) {
    casino.Break({.route = "GET /api/v2/a", .word = word});
    Ask("a");
    UntilIdle();
    EXPECT_EQ(Shown(), *Localization::Instance().FindTranslation("SomethingGoesWrong") + " ") << word;
  }
}

TEST_F(Reactions, TheSameSentenceStandsOnce) {
  // Three equal refusals make one popup. It is closed at the end of the round, and the second
  // round must show the sentence again, so the total goes from 1 to 2: only an open popup holds
  // back its double.
  for (size_t times : {1, 2}) {
    casino.Break({.route = "GET /api/v2/*", .times = 3, .word = "BLOCKED_USER"});
    for (const char* name : {"a", "b", "c"}) Ask(name);
    UntilIdle();
    EXPECT_EQ(popups.shown.size(), times);
    popups.Press(0);
  }
}

// Whose number or address an answer or a path names is no collector's business, and stands in no log.
TEST_F(Reactions, CollectorsHearNoNumbers) {
  std::string told;
  Analytic::Sent.Subscribe(session, [&](const AnalyticEvent& event) { told += event.DataJson().Write(); });
  LogEar ear([&](const std::string& line) { told += line; });
  // The mask works on every logged line until it is taken off below. It is given the country's
  // code, as the numbers in the paths and bodies begin with it.
  MaskLog([](std::string_view text) { return services::MaskPersonalData(text, "375"); });
  for (const char* body : {R"({"error":"no friend 375291234567"})", "no friend 375291234567"}) {
    casino.Break({.route = "POST /api/v2/share/*", .status = 400, .body = body});
    Ask("share/%2B375291234567", TypeRequest::POST);
    UntilIdle();
  }
  // A dropped line takes another way than a refusal: it is reported as a lost connection and
  // repeated from the popup, and neither may name the number.
  casino.Break({.route = "POST /api/v2/share/*", .line = standin::Reply::Sent::Dropped});
  Ask("share/%2B375291234567", TypeRequest::POST);
  UntilIdle();
  popups.Press(0);  // once more
  UntilIdle();
  MaskLog({});
  // Without this the next check would also pass if nothing had been reported at all. That one
  // looks for the number without its country code, so masking the code alone isn't enough.
  EXPECT_NE(told.find("share"), told.npos);
  EXPECT_EQ(told.find("291234567"), told.npos) << told;
}

TEST_F(Reactions, AChangedPasswordSignsOutOnce) {
  FakePages pages;
  // Two settings with different fates: the sign-out wipes the player's own choice and keeps the
  // state of the asset cache.
  Preferences::Shared().Set("IsMuteAudio", 1);
  Preferences::Shared().Set("AssetsCacheReset", "7");
  auto* player = models::GetModel<models::PlayerModel>();
  std::string before = player->RefreshToken();
  casino.Break({.route = "GET /api/v2/*", .times = 3, .word = "PASSWORD_CHANGED"});
  for (const char* name : {"a", "b", "c"}) Ask(name);
  UntilIdle();
  EXPECT_TRUE(Until([&] { return !session->IsRunning(); }));
  ASSERT_EQ(popups.shown.size(), 1u);
  EXPECT_FALSE(popups.Last().callbacks[0]);  // else it would end with the player whom it means
  EXPECT_EQ(pages.went, "GameSelector ");
  // One sign-in came from entering and one follows the sign-out, though three answers asked for
  // it.
  EXPECT_EQ(casino.Seen("POST /api/v2/auth").size(), 2u);
  EXPECT_NE(player->RefreshToken(), before);
  EXPECT_FALSE(Preferences::Shared().Has("IsMuteAudio"));
  EXPECT_EQ(Preferences::Shared().GetText("AssetsCacheReset"), "7");
}

TEST_F(Reactions, NobodyStaysWithoutASession) {
  FakePages pages;
  casino.Break({.route = "GET /api/v2/a", .word = "PASSWORD_CHANGED"});
  casino.Break({.route = "POST /api/v2/auth", .word = "DB_ERROR"});
  Ask("a");
  // The first popup tells of the password and the second of the new sign-in that failed. Its
  // repeat must end with a token, since without one no request could be made.
  ASSERT_TRUE(Until([&] { return popups.shown.size() == 2; }));
  EXPECT_EQ(popups.Last().kind, PopupData::ErrorConnect);
  popups.Press(0);  // again
  EXPECT_TRUE(Until([&] { return !CurrentToken().empty(); }));
}

// The groups that he couldn't join aren't the next member's.
TEST_F(Reactions, AMemberTakesHisGroupsWithHim) {
  auto* groups = managers->Add<services::PushTopicManager>();
  const char* join = "POST /api/v2/notifications/push/channels/vip/subscribe";
  // The refused subscription stays on the list of groups still to be joined, which is what the
  // sign-out has to empty.
  casino.Break({.route = join, .word = "CLOSED"});
  SignIn();
  groups->SubscribeToTopic("vip");
  UntilIdle();
  Ask("a");
  Preferences::Shared().Set("IsRetentionCheckedStatus", 1);
  session->Logout();
  EXPECT_EQ(Preferences::Shared().GetInt("IsRetentionCheckedStatus"), 1) << "or he would count as a new customer";
  // He may close the client before that ends.
  EXPECT_EQ(SecureStorage::Shared().Get(models::PlayerModel::refreshTokenPrefsKey), "");
  EXPECT_TRUE(Until([&] { return !session->IsRunning(); }));
  SignIn();
  // The second sign-in must not send the former member's subscription again.
  EXPECT_EQ(casino.Seen(join).size(), 1u);
}

// An order is still under way as he signs out, and his tokens are renewed for it. If he closes the client now, nobody
// is signed in at its next start.
TEST_F(Reactions, ARenewedTokenDoesNotSignHimInAgain) {
  SignIn();
  auto stored = [] { return SecureStorage::Shared().Get(models::PlayerModel::refreshTokenPrefsKey); };
  // The held answer keeps a request under way, and so the sign-out can't finish before Release.
  casino.Hold("GET /api/v2/a");
  Ask("a");
  session->Logout();
  auto* player = models::GetModel<models::PlayerModel>();
  // Writes the token back as a renewal during the sign-out would. One step later it must be gone
  // again, although the sign-out is still running.
  SecureStorage::Shared().Set(models::PlayerModel::refreshTokenPrefsKey, player->RefreshToken());
  ASSERT_NE(stored(), "");
  world.Step(0.1f);
  EXPECT_TRUE(session->IsRunning());
  EXPECT_EQ(stored(), "");
  casino.Release();
  EXPECT_TRUE(Until([&] { return !session->IsRunning(); }));
}

// Nothing that a member began goes on for whoever comes after him.
TEST_F(Reactions, AMemberWhoseSessionEndsIsToldAndLedOut) {
  FakePages pages;
  SignIn();
  casino.Break({.route = "GET /api/v2/a", .status = 502});
  Ask("a");
  UntilIdle();
  EXPECT_EQ(popups.Last().kind, PopupData::ErrorConnect);
  casino.Break({.route = "POST /api/v2/auth/refresh", .word = "SESSION_EXPIRED", .status = 403});
  // After 29 seconds the token is due for renewal, so the next request asks for a new one first.
  // That is refused, and the bet is never sent.
  world.Step(29);
  Ask("bet", TypeRequest::POST);
  UntilIdle();
  EXPECT_EQ(casino.Seen("POST /api/v2/bet").size(), 0u);
  // Both requests end with code 0. The lengths alone are compared, because the order of the two
  // isn't fixed.
  EXPECT_EQ(Heard().size(), std::string("a:0 bet:0 ").size());
  EXPECT_EQ(popups.Last().text, Localization::Instance().GetTranslation("SessionEnded"));
  EXPECT_EQ(pages.went, "GameSelector ");
  EXPECT_TRUE(IsDemo());
  world.Step(1);
  // The lost connection and the ended session. The repeat offered for "a" is dropped with the
  // session.
  EXPECT_EQ(popups.shown.size(), 2u);  // nobody is asked to repeat anything
}

TEST_F(Reactions, ThePlayerRepeatsWhatWasLost) {
  casino.Break({.route = "GET /api/v2/*", .times = 3, .status = 502});
  for (const char* name : {"a", "b", "c"}) Ask(name);
  UntilIdle();
  // Three lost requests share one popup, and its button repeats them all.
  ASSERT_EQ(popups.shown.size(), 1u);
  EXPECT_EQ(popups.Last().kind, PopupData::ErrorConnect);
  EXPECT_EQ(popups.Last().text, Term("SomethingGoesWrong"));  // his line is fine
  Network::reachable = false;
  // The repeat is tried without a line, so the question comes back, now blaming the connection.
  // The callers hear nothing as long as a repeat is still possible.
  popups.Press(0);
  world.Step(0);
  EXPECT_EQ(popups.shown.size(), 2u);  // still offline: it comes back
  EXPECT_EQ(popups.Last().text, Term("ConnectionError"));
  Network::reachable = true;
  // Closing the popup isn't a choice: the requests still wait, so it is shown again.
  popups.HidePopup(&popups.Last());  // closed without an answer
  world.Step(0);
  ASSERT_EQ(popups.shown.size(), 3u);
  EXPECT_EQ(Heard(), "");
  popups.Press(0);
  UntilIdle();
  EXPECT_EQ(Heard().size(), std::string("a:200 b:200 c:200 ").size());
  world.Step(0);
  EXPECT_EQ(popups.shown.size(), 3u);

  world.Step(29);  // a lost refresh holds everything up until it is repeated
  casino.Break({.route = "POST /api/v2/auth/refresh", .status = 500});
  Ask("d");
  UntilIdle();
  // This request is asked while the renewal is lost. It waits too, and goes out with "d" after the
  // one repeat.
  Ask("e");
  EXPECT_EQ(Heard(), "");
  popups.Press(0);
  UntilIdle();
  EXPECT_EQ(Heard().size(), std::string("d:200 e:200 ").size());

  // Only these are never answered: nobody is kept from everything else. Where the line is fine he needn't try again.
  FakePages pages;
  // The casino answers, if badly, so the player may give up at once: the second button is there in
  // the first popup, and the caller then gets the 503.
  casino.Break({.route = "GET /api/v2/e", .times = 2, .status = 503});
  Ask("e");
  UntilIdle();
  EXPECT_EQ(popups.Last().buttons[1], Term("Close"));
  popups.Press(1);
  UntilIdle();
  EXPECT_EQ(Heard(), "e:503 ");
  // The line drops at each try. The first popup offers only the repeat, the second also Close, and
  // after that the caller hears code 0.
  casino.Break({.route = "GET /api/v2/f", .times = -1, .line = standin::Reply::Sent::Dropped});
  Ask("f");
  UntilIdle();
  EXPECT_EQ(popups.Last().buttons[1], "");
  popups.Press(0);
  UntilIdle();
  EXPECT_EQ(popups.Last().buttons[1], Localization::Instance().GetTranslation("Close"));
  popups.Press(1);
  UntilIdle();
  EXPECT_EQ(Heard(), "f:0 ");
  size_t shown = popups.shown.size();
  // A request that was given up must not bring its popup back.
  world.Step(1);
  EXPECT_EQ(popups.shown.size(), shown);
}

TEST_F(Reactions, QuestionsAreJoinedKeptAndRepeated) {
  auto* joined = managers->Add<api::DuplicateRequestsManager>();
  auto* polls = managers->Add<api::RecurringRequestsManager>();
  auto ask = [] { return api::AccountRequests::GetProfile(); };
  auto told = [this](const char* name) { return [this, name](const ReqEvtArgs&) { heard += name; }; };
  size_t before = casino.Seen("GET /api/v2/profile").size();
  // Equal questions asked while one is under way are sent once, and the answer goes to each caller
  // in the order of asking.
  for (const char* name : {"a", "b", "c"}) joined->SendRequestWithToken(ask(), told(name));
  UntilIdle();
  EXPECT_EQ(Heard(), "abc");
  EXPECT_EQ(casino.Seen("GET /api/v2/profile").size(), before + 1);

  joined->SendRequestWithTimer(ask(), 10, told("1"));
  UntilIdle();
  // Within the 10 seconds this is answered from the earlier reply, without a request, but in a
  // later step. Once that time is over, the third call asks the casino again, so three calls cost
  // two requests.
  joined->SendRequestWithTimer(ask(), 10, told("2"));
  EXPECT_EQ(Heard(), "1");  // never in the call that asked
  world.Step(10);
  EXPECT_EQ(Heard(), "2");
  EXPECT_EQ(casino.Seen("GET /api/v2/profile").size(), before + 2);
  joined->SendRequestWithTimer(ask(), 10, told("3"));
  UntilIdle();
  EXPECT_EQ(casino.Seen("GET /api/v2/profile").size(), before + 3);
  EXPECT_EQ(Heard(), "3");

  // One route with two ids is two questions.
  for (int id : {1, 2}) {
    casino.Answer("GET /api/v2/raffles/" + std::to_string(id), Json::Object({{"id", id}}));
    // Each caller checks that the id in the answer is its own; joining by route alone would give
    // one of them "other".
    joined->SendRequestWithToken(
        api::Make(api::GET, {"Raffle", "/api/v2/raffles/{0}"}, {id}),
        [this, id](const ReqEvtArgs& answer) { heard += answer.parsedContent["id"].Int() == id ? "own " : "other "; });
  }
  UntilIdle();
  EXPECT_EQ(Heard(), "own own ");

  // Two purchases under one name: one succeeds at its third answer, the other never.
  casino.Answer("GET /api/v2/one", *Json::Parse(R"({"$next":[{},{},{"success":true}]})"));
  for (const char* name : {"one", "two"}) {
    // Every answer adds the name, and the function given to the poll adds it with a dash when the
    // 15 seconds run out. "one" gets its success at the third answer, so its poll ends without the
    // dash.
    auto request = Ask(name);
    request->callback = [this, name](const ReqEvtArgs&) { heard += name; };
    polls->SendRecurringRequestsByTimer(request, [this, name] { heard += std::string("-") + name; }, 15);
  }
  // Twenty steps of a second go past the limit of 15, so "-two" standing last also shows that
  // polling stopped there.
  for (int i = 0; i < 20; ++i) {
    UntilIdle();
    world.Step(1);
  }
  EXPECT_NE(heard.find("one"), heard.npos);
  EXPECT_TRUE(heard.ends_with("-two"));
  EXPECT_EQ(heard.find("-one"), heard.npos);
}
