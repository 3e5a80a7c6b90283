#include "core/time/ServerClock.h"
#include "engine/device/SleepWatch.h"
#include "support/Clock.h"
#include "support/Line.h"
#include "support/LogEar.h"
#include "support/TinyServer.h"

using namespace models;

TEST_F(Line, RequestsWaitForOneRefreshAndKeepTheirOrder) {
  Enter();
  std::string sent;
  LogEar ear([&](const std::string& line) {
    if (line.find("URL:/api/v2/") != line.npos && line.find("auth") == line.npos) sent += line.back();
  });
  auto* player = GetModel<PlayerModel>();
  std::string first = player->AccessToken();
  Ask("a");
  UntilIdle();
  world.Step(29);  // the token has served its time
  for (const char* name : {"b", "c", "d"}) Ask(name);
  UntilIdle();
  EXPECT_EQ(casino.Seen("POST /api/v2/auth/refresh").size(), 1u);
  EXPECT_NE(player->AccessToken(), first);
  for (const auto& call : casino.Seen("GET /api/v2/*"))
    EXPECT_EQ(call.Token(), call.path.back() == 'a' ? first : player->AccessToken());
  EXPECT_EQ(sent, "abcd");  // as they left: on their way they may overtake one another
  EXPECT_EQ(heard.size(), std::string("a:200 ").size() * 4);
}

TEST_F(Line, AnEndedSessionIsRenewedWithoutTheCallerNoticing) {
  Enter();
  casino.ExpireTokens();
  Ask("a");
  Ask("b");
  UntilIdle();
  EXPECT_EQ(Heard().size(), std::string("a:200 b:200 ").size());
  EXPECT_EQ(casino.Seen("POST /api/v2/auth/refresh").size(), 1u);

  // A refresh that is refused ends in a new sign-in, and one that never helps in the refusal itself.
  casino.ExpireTokens();
  casino.Break({.route = "POST /api/v2/auth/refresh", .word = "SESSION_EXPIRED", .status = 403});
  Ask("c");
  UntilIdle();
  EXPECT_EQ(Heard(), "c:200 ");
  EXPECT_EQ(casino.Seen("POST /api/v2/auth").size(), 2u);
  casino.Break({.route = "GET /api/v2/d", .times = -1, .word = "SESSION_EXPIRED", .status = 403});
  Ask("d");
  UntilIdle();
  EXPECT_EQ(Heard(), "d:403 ");
  EXPECT_EQ(casino.Seen("GET /api/v2/d").size(), 2u);

  // Not even a sign-in that was refused lasts: the next request brings another one.
  GameData::Instance().ResetModels();
  casino.Heal();
  Ask("e");
  Ask("f");
  UntilIdle();
  EXPECT_EQ(Heard().size(), std::string("e:200 f:200 ").size());
  EXPECT_EQ(casino.Seen("POST /api/v2/auth").size(), 3u);
}

// It is read beside the frames, whether it can be read or not.
TEST_F(Line, ALongAnswerIsHeardLikeAnyOther) {
  Enter();
  casino.Answer("GET /api/v2/a", engine::Json::Object({{"text", std::string(200'000, 'x')}}));
  Ask("a");
  UntilIdle();
  EXPECT_EQ(Heard(), "a:200 ");
  casino.Break({.route = "GET /api/v2/a", .status = 200, .body = std::string(200'000, '{')});
  Ask("a");
  Ask("b");
  UntilIdle();
  EXPECT_EQ(Heard(), "b:200 ");
  EXPECT_EQ(lost, "/api/v2/a ");
}

TEST_F(Line, ACallersOwnRefreshIsTheRefresh) {
  Enter();
  world.Step(29);
  auto* player = GetModel<PlayerModel>();
  auto refresh = [&] {
    auto told = [this](const api::ReqEvtArgs& answer) {
      heard += "refresh:" + std::to_string(answer.statusCode) + " ";
    };
    transport->SendRequest(api::SignInRequests::RefreshToken(player->AccessToken(), player->RefreshToken(), told, "f"));
  };
  refresh();
  Ask("a");
  refresh();  // joins the first
  UntilIdle();
  EXPECT_EQ(Heard(), "refresh:200 refresh:200 a:200 ");
  EXPECT_EQ(casino.Seen("POST /api/v2/auth/refresh").size(), 1u);
  casino.Break({.route = "POST /api/v2/auth/refresh", .word = "SESSION_EXPIRED", .status = 403});
  refresh();
  UntilIdle();
  EXPECT_EQ(Heard(), "refresh:403 ");
}

TEST_F(Line, OnlyARefusedTokenEndsASession) {
  Enter();
  auto* player = GetModel<PlayerModel>();
  std::string session = player->RefreshToken();
  for (int status : {404, 408, 429, 503, 200}) {
    casino.Break({.route = "POST /api/v2/auth/refresh", .status = status, .body = "<html>busy</html>"});
    world.Step(29);
    Ask("a");
    UntilIdle();
    EXPECT_EQ(Heard(), "") << status;
    transport->SendRequest(lastLost);  // "Retry"
    UntilIdle();
    EXPECT_EQ(Heard(), "a:200 ") << status;
  }
  // What was only not done now is no refusal, either: what waits goes out with the token that he has.
  const std::pair<const char*, const char*> disturbances[] = {{"DB_ERROR", ""}, {"", "<html>Forbidden</html>"}};
  for (const auto& [word, body] : disturbances) {
    casino.Break({.route = "POST /api/v2/auth/refresh", .word = word, .status = 403, .body = body});
    world.Step(29);
    Ask("a");
    UntilIdle();
    EXPECT_EQ(Heard(), "a:200 ") << word << body;
  }
  casino.Break({.route = "POST /api/v2/auth/refresh", .body = R"({"accessToken": "", "refreshToken": ""})"});
  world.Step(29);
  Ask("b");
  UntilIdle();
  EXPECT_EQ(player->RefreshToken(), session);
  EXPECT_EQ(casino.Seen("POST /api/v2/auth").size(), 1u);
}

// He has changed his password himself while something was on its way: that goes out again.
TEST_F(Line, AnOlderTokenSignsNobodyOut) {
  Enter();
  casino.Break({.route = "GET /api/v2/a", .word = "PASSWORD_CHANGED"});
  casino.Hold("GET /api/v2/a");
  Ask("a");
  casino.Answer("POST /api/v2/password", engine::Json::Object({{"$enter", "anonymous"}}));
  Ask("password", core::TypeRequest::POST);
  ASSERT_TRUE(Until([&] { return heard == "password:200 "; }));
  casino.Release();
  UntilIdle();
  EXPECT_EQ(Heard(), "password:200 a:200 ");
}

// Where only the status counts, a word is enough. Half an answer never is.
TEST_F(Line, ABareWordIsASuccess) {
  Enter();
  for (const char* body : {"OK", "\"DONE_1\""}) {
    casino.Break({.route = "POST /api/v2/bet", .body = body, .lost = true});
    Ask("bet", core::TypeRequest::POST);
    UntilIdle();
    EXPECT_EQ(Heard(), "bet:200 ") << body;
  }
  casino.Break({.route = "POST /api/v2/bet", .body = "{\"succ", .lost = true});
  Ask("bet", core::TypeRequest::POST);
  UntilIdle();
  EXPECT_EQ(Heard(), "");
}

// Whoever plays next neither pays for what was asked before him, nor hears of it, nor loses his session to it.
TEST_F(Line, WhatOnePlayerAskedEndsWithHim) {
  auto* player = GetModel<PlayerModel>();
  for (const char* word : {"", "SESSION_EXPIRED"}) {
    GameData::Instance().ResetModels();
    Enter();
    Heard();
    size_t bets = casino.Seen("POST /api/v2/bet").size();
    SignIn([&] {
      casino.Hold("POST /api/v2/bet");
      casino.Break({.route = "POST /api/v2/bet", .word = "SESSION_EXPIRED", .status = 403});
      Ask("bet", core::TypeRequest::POST);
      casino.Hold("POST /api/v2/auth/refresh");
      casino.Break({.route = "POST /api/v2/auth/refresh", .word = word, .status = *word ? 403 : 0});
      world.Step(29);
      Ask("held", core::TypeRequest::POST);  // waits for the refresh
    });
    EXPECT_FALSE(player->Demo());
    EXPECT_EQ(Heard().size(), std::string("bet:0 held:0 ").size());
    EXPECT_EQ(casino.Seen("POST /api/v2/bet").size(), bets + 1);
    EXPECT_EQ(casino.Seen("POST /api/v2/held").size(), 0u);
    Ask("mine");
    UntilIdle();
    EXPECT_EQ(Heard(), "mine:200 ");
    EXPECT_EQ(casino.Seen("GET /api/v2/mine").back().Token(), player->AccessToken());
  }
}

// What arrives is delivered; what is lost waits for the player, and is never sent again on its own.
TEST_F(Line, LostAnswersAreThePlayersToRepeat) {
  Enter();
  using Kind = standin::Reply::Sent;
  const std::pair<standin::Fault, const char*> faults[] = {
      {{.line = Kind::Dropped}, ""},           {{.line = Kind::Cut}, ""},
      {{.line = Kind::Silence}, ""},           {{.status = 500, .lost = true}, ""},
      {{.status = 503, .body = "<html>"}, ""}, {{.body = "<html>no JSON</html>", .lost = true}, ""},
      {{.word = "INVALID_BET"}, "bet:400 "},
  };
  for (auto [fault, expected] : faults) {
    size_t before = casino.Seen("POST /api/v2/bet").size();
    fault.route = "POST /api/v2/bet";
    casino.Break(fault);
    sender->timeOut = fault.line == Kind::Silence ? 1 : 29;
    auto request = Ask("bet", core::TypeRequest::POST);
    sender->timeOut = 29;
    UntilIdle();
    EXPECT_EQ(Heard(), expected);
    EXPECT_EQ(std::exchange(lost, ""), *expected ? "" : "/api/v2/bet ");
    EXPECT_EQ(casino.Seen("POST /api/v2/bet").size(), before + 1);
    if (*expected) continue;
    transport->SendRequest(request);  // "Retry"
    UntilIdle();
    EXPECT_EQ(Heard(), "bet:200 ");
  }

  casino.Break({.route = "GET /api/v2/page", .status = 500});
  Ask("page")->isQuiet = true;
  UntilIdle();
  EXPECT_EQ(Heard(), "page:500 ");
  casino.Break({.route = "GET /api/v2/large", .bytes = 20 << 20});
  Ask("large");
  UntilIdle();
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(lost, "/api/v2/large ");  // no casino answers with so much
}

// What does nothing twice goes out again by itself for a while. Then he is asked, as about all else.
TEST_F(Line, WhatDoesNothingTwiceIsRepeatedBeforeHeIsAsked) {
  Enter();
  const char* route = "POST /api/v2/pay";
  auto send = [&](float seconds) {
    auto request = api::Make(core::TypeRequest::POST, {"Test", "/api/v2/pay"});
    request->callback = [this](const api::ReqEvtArgs& answer) { heard += std::to_string(answer.statusCode) + " "; };
    request->repeatsUntil = engine::Time().real + seconds;
    transport->SendRequest(request);
    return request;
  };
  casino.Break({.route = route, .times = 11, .line = standin::Reply::Sent::Dropped});
  send(30);
  UntilIdle();
  for (int i = 0; i < 10; ++i) {
    EXPECT_EQ(heard + lost, "");
    EXPECT_EQ(transport->InProgressRequestsAmount(), 1) << "whoever signs out waits for it";
    world.Step(2);
    UntilIdle();
  }
  EXPECT_EQ(Heard() + lost, "200 ") << "at the gateway that the casino has named";
  EXPECT_EQ(casino.Seen(route).size(), 12u);

  // A casino that hangs has no more time than that, either.
  casino.Break({.route = route, .times = -1, .line = standin::Reply::Sent::Silence});
  const auto before = std::chrono::steady_clock::now();
  send(1);
  EXPECT_TRUE(RunUntil(world, [&] { return !lost.empty(); }));
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(20));
  EXPECT_EQ(Heard() + std::exchange(lost, ""), "/api/v2/pay ");
  casino.Heal();

  // Once something else has taken its place, it isn't repeated, nor is he asked; and never for the next player.
  casino.Break({.route = route, .times = -1, .line = standin::Reply::Sent::Dropped});
  for (int tries : {1, 2}) {
    const size_t former = casino.Seen(route).size();
    auto request = send(30);
    if (tries == 2) UntilIdle();  // the third waits
    request->once = true;
    UntilIdle();
    world.Step(2);
    UntilIdle();
    EXPECT_EQ(Heard(), "0 ");
    EXPECT_EQ(casino.Seen(route).size(), former + tries);
  }
  send(30);
  UntilIdle();
  const size_t sent = casino.Seen(route).size();
  SignIn();
  world.Step(2);
  UntilIdle();
  EXPECT_EQ(Heard() + lost, "0 ");
  EXPECT_EQ(casino.Seen(route).size(), sent);
}

// Its date is an hour old by then. Whatever counts down would begin anew.
TEST_F(Line, AnAnswerFromBeforeTheComputerSleptDoesNotTurnTheClockBack) {
  engine::DateTime now(2026, 5, 1, 12, 0, 0, engine::DateKind::Utc);
  Clock clock([&] { return now; });
  TinyServer server([](const std::string&) {
    return "HTTP/1.1 200 OK\r\nDate: Fri, 01 May 2026 12:00:00 GMT\r\nContent-Length: 2\r\n\r\n{}";
  });
  transport->SetBaseUrl(server.url);
  Ask("a");
  UntilIdle();
  EXPECT_EQ(core::ServerNow(), now);
  Ask("b");
  world.Step(0);  // it goes out
  now = now.AddSeconds(3600);
  engine::pretendedSleep += 3600;
  UntilIdle();
  EXPECT_EQ(Heard(), "a:200 b:200 ");
  EXPECT_EQ(core::ServerNow(), now);
}
