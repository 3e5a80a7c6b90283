#include <gtest/gtest.h>

#include <tuple>

#include "standin/Casino.h"
#include "standin/Visitor.h"

using standin::Casino;
using standin::Fault;
using standin::Reply;

TEST(Casino, LetsAPlayerInAndPlaysARound) {
  Casino casino({.balance = "10.00", .seed = 5});
  Visitor visitor(casino);
  EXPECT_EQ(visitor.Get("/api/v2/lobby").status, 403);
  visitor.Enter();
  auto configuration = visitor.Post("/api/v2/client-configuration/segmented", R"({"key":"api-url"})");
  EXPECT_EQ(configuration["properties"][0]["value"].Text(), casino.BaseUrl());
  EXPECT_EQ(visitor.Get("/api/v2/lobby/tiles")["list"][0]["type"].Text(), "BRELLOW");
  EXPECT_EQ(visitor.Get("/api/v2/lobby")["games"][0]["started"], Json(false));
  EXPECT_EQ(visitor.Get("/api/v2/lobby/brellow")["bets"][1]["coeffs"]["6"].Write(), "[0.00,0.00,2.00,10.00,50.00]");

  casino.Force("brellow", "line-win");
  auto play = visitor.Post("/api/v2/brellow/play", R"({"bet":1.0})");
  EXPECT_EQ(play["playerBalance"]["balance"].Double(), 9);
  EXPECT_TRUE(visitor.Get("/api/v2/lobby/brellow")["started"].Bool());
  EXPECT_EQ(visitor.Get("/api/v2/brellow/recover")["output"], play["output"]);
  EXPECT_EQ(visitor.Post("/api/v2/brellow/play", R"({"bet":1.0})")["errors"][0]["message"].Text(),
            "NOT_FINISHED_PLAY_EXISTS");
  EXPECT_EQ(visitor.Post("/api/v2/brellow/finish")["playerBalance"]["balance"].Double(), 11);
  EXPECT_EQ(casino.Balance(), "11.00");

  struct Refused {
    const char *path, *body, *word;
  };
  for (const Refused& refused : {Refused{"/api/v2/brellow/finish", "{}", "CURRENT_PLAY_NOT_EXISTS"},
                                 {"/api/v2/brellow/play", R"({"bet":1.3})", "INVALID_BET"},
                                 {"/api/v2/brellow/play", R"({"bet":20})", "MONEY_NOT_ENOUGH"},
                                 {"/api/v2/brellow/play", R"({"bet":1)", "MALFORMED_JSON"}}) {
    auto answer = visitor.Post(refused.path, refused.body);
    EXPECT_EQ(answer.status, 400);
    EXPECT_EQ(answer["errors"][0]["message"].Text(), refused.word);
  }
  EXPECT_EQ(casino.Balance(), "11.00");
  EXPECT_EQ(casino.Seen("POST /api/v2/*/play").size(), 5u);
}

// As a real one does, it knows what it is asked for in one spelling only.
TEST(Casino, KnowsItsAddressesAndKeysToTheLetter) {
  Casino casino({.demo = false});
  Visitor visitor(casino);
  visitor.Enter();
  for (auto [path, status] : {std::pair("/api/v2/something/new", 404),
                              {"/api/v2/lobby/Yarnoth", 200},
                              {"/api/v2/lobby/yarnoth", 404},
                              {"/api/v2/lobby/Brellow", 404},
                              {"/api/v3/self_jackpot/yorvalin", 200},
                              {"/api/v3/self_jackpot/nessarin", 404},
                              {"/api/v2/inbox/five", 404},
                              {"/api/v2/replay/url?game=5", 404}})
    EXPECT_EQ(visitor.Get(path).status, status) << path;
  for (auto [path, body, status] : {std::tuple("/api/v2/brellow/play", R"({"Bet":1})", 400),
                                    {"/api/v2/brellow/play", R"({"bet":"1"})", 400},
                                    {"/api/v2/brellow/playTextGame", R"({"bet":1,"input":1})", 400},
                                    {"/api/v2/ubrallo/play", R"({"bet":1})", 400},
                                    {"/api/v2/ubrallo/play", R"({"bet":1,"input":1})", 200}})
    EXPECT_EQ(visitor.Post(path, body).status, status) << path << body;
  EXPECT_EQ(visitor.Get("/api/v2/ubrallo/finish").status, 404);  // it is told, not asked
}

TEST(Casino, TokensRunOutAreRenewedAndAPhoneSignsIn) {
  std::string log;
  Casino casino({.rotateTokens = true, .log = [&](const std::string& line) { log += line + "\n"; }});
  Visitor visitor(casino);
  visitor.Enter();
  casino.ExpireTokens();
  auto expired = visitor.Get("/api/v2/profile");
  EXPECT_EQ(expired.status, 403);
  EXPECT_NE(expired.body.find("SESSION_EXPIRED"), std::string::npos);
  std::string first = visitor.refreshToken;
  EXPECT_EQ(visitor.Refresh().status, 200);
  EXPECT_EQ(visitor.Get("/api/v2/profile")["userId"].Int(), 1001);
  std::swap(visitor.refreshToken, first);
  EXPECT_EQ(visitor.Refresh().status, 403);  // each serves once

  visitor.Post("/api/v2/login/sendCode", R"({"phone":"375290000000"})");
  EXPECT_EQ(visitor.Post("/api/v2/login", R"({"code":"none","phone":"375290000000"})")["errors"][0]["message"].Text(),
            "INVALID_CODE");
  auto entered = visitor.Post("/api/v2/login", Json::Object({{"code", casino.SentCode()}}).Write());
  EXPECT_TRUE(entered["demo"].IsNull());
  visitor.accessToken = entered["accessToken"].Text();
  EXPECT_EQ(visitor.Get("/api/v2/profile")["userId"].Int(), 2001);
  visitor.Enter();  // signed out
  EXPECT_EQ(visitor.Get("/api/v2/profile")["userId"].Int(), 1001);
  EXPECT_EQ(log.find(visitor.accessToken), std::string::npos);
}

TEST(Casino, GoesWrongOnRequest) {
  Casino casino;
  Visitor visitor(casino);
  visitor.Enter();
  struct Wrong {
    const char* how;
    int status;
    size_t bytes;
    bool json, played;
  };
  for (const Wrong& wrong : {Wrong{R"({"word":"SERVER_ERROR"})", 400, 39, true, false},
                             {R"({"status":502,"body":"<html>"})", 502, 6, false, false},
                             {R"({"status":500,"lost":true})", 500, 0, true, true},
                             {R"({"body":"<html>"})", 200, 6, false, false},
                             {R"({"line":"cut"})", 0, 0, false, true},
                             {R"({"line":"silence"})", 0, 0, false, true},
                             {R"({"line":"dropped"})", 0, 0, false, true},
                             {R"({"delay":2000})", 0, 0, false, true}}) {
    Json fault = *Json::Parse(wrong.how);
    visitor.Post("/casino/next", fault.Set("route", "POST /api/v2/brellow/play").Write());
    visitor.timeout = wrong.status ? 30 : 1;
    auto answer = visitor.Post("/api/v2/brellow/play", R"({"bet":1})");
    visitor.timeout = 30;
    EXPECT_EQ(answer.status, wrong.status) << wrong.how;
    if (wrong.bytes) EXPECT_EQ(answer.body.size(), wrong.bytes) << wrong.how;
    if (wrong.status) EXPECT_EQ(!answer.json.IsNull(), wrong.json) << wrong.how;
    EXPECT_EQ(visitor.Post("/api/v2/brellow/finish").status, wrong.played ? 200 : 400) << wrong.how;
  }
  EXPECT_EQ(casino.Seen("POST /api/v2/brellow/play").size(), 8u);  // a broken line repeats nothing
  casino.Break({.route = "GET /api/v2/lobby", .times = 2, .bytes = 20 << 20});
  for (size_t least : {20 << 20, 20 << 20, 0}) {
    auto answer = visitor.Get("/api/v2/lobby");
    EXPECT_GE(answer.body.size(), least);
    EXPECT_LE(answer.body.size(), least + 20000);
    EXPECT_TRUE(answer.json.Has("games"));
  }
}

TEST(Casino, ASceneBringsItsPlayerAndRemembersWhatWasDone) {
  Casino casino({.scene = "two-tiles"});
  Visitor visitor(casino);
  visitor.Enter();
  auto lobby = visitor.Get("/api/v2/lobby");
  EXPECT_EQ(lobby["playerBalance"]["balance"].Double(), 125.5);
  EXPECT_EQ(lobby["favouriteGames"].Write(), R"(["Brellow"])");
  auto tiles = visitor.Get("/api/v2/lobby/tiles");
  EXPECT_EQ(tiles["list"][0]["type"].Text() + tiles["list"][1]["type"].Text(), "BRELLOWGORVESSA");
  visitor.Post("/api/v2/lobby/Gorvessa/favourite");
  visitor.Post("/api/v2/lobby/Brellow/favourite");
  EXPECT_EQ(visitor.Get("/api/v2/lobby")["favouriteGames"].Write(), R"(["Gorvessa"])");
  EXPECT_EQ(visitor.Get("/api/v2/notifications/inapp")["list"][0]["data"]["target"].Text(), "BRELLOW");
  visitor.Post("/api/v2/notifications/inapp/confirm", R"({"inAppId":7})");
  EXPECT_EQ(visitor.Get("/api/v2/notifications/inapp")["list"].Size(), 0u);
}

// What a player writes is kept as he wrote it, and is nobody's pattern.
TEST(Casino, WhatAPlayerWritesIsPlainText) {
  Casino casino({.demo = false});
  Visitor visitor(casino);
  visitor.Enter();
  for (const char* wish : {"{{wish}}", "{{balance}} for everybody"}) {
    visitor.Post("/api/v2/dreams/saveMessage", Json::Object({{"message", wish}}).Write());
    EXPECT_EQ(visitor.Get("/api/v2/dreams/getMessage")["message"].Text(), wish);
  }
}

TEST(Casino, ACodeIsRememberedHoweverMuchElseIs) {
  Casino casino({.demo = false});
  Json kept = Json::Object();
  for (int more = 0; more < 40; ++more) {
    casino.Answer("POST /api/v2/keep", Json::Object({{"$set", kept.Set("more" + std::to_string(more), 1)}}));
    Visitor visitor(casino);
    visitor.Enter();
    std::string phone = std::to_string(more + 1);  // has an account at once
    visitor.Post("/api/v2/login/sendCode", Json::Object({{"phone", phone}}).Write());
    visitor.accessToken =
        visitor
            .Post("/api/v2/login", Json::Object({{"code", casino.SentCode()}, {"phone", phone}}).Write())["accessToken"]
            .Text();
    visitor.Post("/api/v2/keep");
    visitor.Post("/api/v2/promocode/apply", "\"lion\"");
    ASSERT_EQ(visitor.Post("/api/v2/promocode")["promoCodes"][0]["code"].Text(), "LION") << more;
  }
}

// It pays what it holds, once.
TEST(Casino, APiggyBankIsBrokenOnce) {
  Casino casino({.demo = false, .balance = "1.00"});
  Visitor visitor(casino);
  visitor.Enter();
  EXPECT_EQ(visitor.Post("/api/v2/piggy-bank/withdraw")["playerBalance"]["balance"].Double(), 13.4);
  EXPECT_EQ(visitor.Get("/api/v2/piggy-bank/balance-info")["balance"].Double(), 5);
  EXPECT_EQ(visitor.Post("/api/v2/piggy-bank/withdraw").status, 400);
  EXPECT_EQ(casino.Balance(), "13.40");
}

// 42.50 of one bonus are left to play. The next one comes with its deposit all the same; bets take from both, and count
// for both.
TEST(Casino, ABonusComesWithItsDepositWhileAnotherIsPlayed) {
  Casino casino({.demo = false, .balance = "0.00", .scene = "bonuses"});
  Visitor visitor(casino);
  visitor.Enter();
  visitor.Post("/api/v2/bonus-money/create/1002");
  visitor.Pay(visitor.Post("/api/v2/payments/purchase/transaction/start", R"({"amount":30})")["id"].Int());
  for (const char* left : {"30.00 77.00: IN_PROGRESS 42.5 333, IN_PROGRESS 34.50 0, ",
                           "0.00 57.00: IN_PROGRESS 22.50 383.00, IN_PROGRESS 34.50 50.00, ",
                           "0.00 7.00: FINISHED 0.00 433.00, IN_PROGRESS 7.00 100.00, "}) {
    const Json balance = visitor.Get("/api/v2/profile")["playerBalance"];
    std::string has = balance["balance"].Text() + " " + balance["bonusMoneyTotalBalance"].Text() + ": ";
    const Json accounts = visitor.Get("/api/v2/bonus-money")["items"];
    for (const Json& one : accounts.Items())
      has += one["status"].Text() + " " + one["balance"].Text() + " " + one["wageringBalance"].Text() + ", ";
    EXPECT_EQ(has, left);
    casino.Force("brellow", "lose");
    visitor.Post("/api/v2/brellow/play", R"({"bet":50})");
    visitor.Post("/api/v2/brellow/finish");
  }
}

// The club's page says: "Invite 2 friends".
TEST(Casino, TwoFriendsBringTheirHostHisStatus) {
  Casino casino({.demo = false});
  auto enter = [&](Visitor& visitor, const std::string& phone, const char* route, const Json& code) {
    visitor.Enter();
    visitor.Post("/api/v2/login/sendCode", Json::Object({{"phone", phone}}).Write());
    Json body = Json::Object({{"code", casino.SentCode()}, {"phone", phone}});
    if (!code.IsNull()) body.Set("promoCode", code);
    visitor.accessToken = visitor.Post(route, body.Write())["accessToken"].Text();
  };
  Visitor host(casino);
  enter(host, "1", "/api/v2/login", {});
  const Json code = host.Get("/api/v2/referral/code")["code"];
  for (const char* phone : {"375290000001", "375290000002"}) {
    EXPECT_TRUE(host.Get("/api/v2/profile")["subscription"].IsNull());
    Visitor guest(casino);
    enter(guest, phone, "/api/v2/register", code);
  }
  EXPECT_EQ(host.Get("/api/v2/profile")["subscription"]["vipStatus"].Text(), "BRONZE");
}
