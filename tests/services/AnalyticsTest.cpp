/*
 * Follows analytic events from Analytic::Send to their receivers: a local server, registered
 * collectors and a vendor client. The sender gathers events into packages, which leave when they
 * are full, when their time is up, when the app loses focus or when the remote settings say so.
 * Other tests cover what is done to the data on the way: errors filtered into events, attribution
 * values put right, and locations compared. Time passes only when a test steps the world, so each
 * wait is exact.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/vendor/IVendorClient.h"
#include "core/vendor/VendorDependencyCheckerLock.h"
#include "engine/device/AppLifecycle.h"
#include "services/analytics/AnalyticSender.h"
#include "services/analytics/AnalyticsClients.h"
#include "services/analytics/AnalyticsLogSender.h"
#include "services/analytics/AttributionProxy.h"
#include "services/analytics/GameLocationEventData.h"
#include "services/analytics/VendorAnalytic.h"
#include "support/BuildObject.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/Frames.h"
#include "support/TinyServer.h"

using namespace services;

namespace {

// Counts packages and hands them to the base method, which calls the single Send for each event;
// so names fills up either way, while packages tells how the events came.
struct Recorder : IAnalytic {
  std::vector<std::string> names;
  int packages = 0;
  void Send(const AnalyticEvent& event) override { names.push_back(event.name); }
  void Send(std::span<const AnalyticEvent> events) override {
    ++packages;
    IAnalytic::Send(events);
  }
};

// It is registered before the Recorder, so the Recorder's names show that a collector that throws
// doesn't keep events from the next one.
struct Broken : IAnalytic {
  void Send(const AnalyticEvent&) override { throw std::runtime_error("no network"); }
};

}  // namespace

TEST(Analytics, GoInPackagesToEveryCollectorAndByPlayerToOurOwn) {
  // The server's handler fills the list while the test reads it, so both go through this lock.
  std::mutex guard;
  std::vector<std::string> requests;
  TinyServer collector([&](const std::string& request) {
    std::lock_guard lock(guard);
    requests.push_back(request);
    return TinyServer::Ok("{}");
  });
  // Returns a copy, so the test can look at it without holding the lock.
  auto received = [&] {
    std::lock_guard lock(guard);
    return requests;
  };
  // Set before the sender is built, and unset at the end for the tests that follow.
  setenv("MARQUELL_SERVER", collector.url.c_str(), 1);
  World world;
  FakePlayer player;
  FakeRemoteConfig* remote = FakeRemoteConfig::Build();
  // Three events make a package, and 30 seconds are the longest wait for a smaller one.
  auto* sender =
      BuildObject(
          R"([{"is": "MarquellAnalyticNetworkManager"}, {"is": "Analytic", "eventCountToSend": 3, "sendTimeCheck": 30}])")
          ->Get<AnalyticSender>();
  world.Step(0.01f);
  auto recorder = std::make_shared<Recorder>();
  sender->Register(std::make_shared<Broken>());
  sender->Register(recorder);

  // Sent before the sign-in, so it belongs to the demo player with his token. The quotes and the
  // letter ё check the escaping in the data.
  Analytic::Send({"mq_first", {{{"page", GameOf("brellow").page}, {"text", "\"ё\""}}}});
  player.SignIn(42);
  player.accessToken = "his";
  Analytic::Send({"mq_second"});
  world.Step(0.01f);
  // Two events are fewer than three, so nothing has gone out yet.
  EXPECT_EQ(recorder->packages, 0);
  Analytic::Send({"mq_third"});
  // One package makes two requests here, since its events belong to two players: the first to the
  // demo player, the other two to player 42. The Recorder still gets it as one package.
  ASSERT_TRUE(RunUntil(world, [&] { return received().size() == 2; }));
  EXPECT_EQ(recorder->names, (std::vector<std::string>{"mq_first", "mq_second", "mq_third"}));
  EXPECT_EQ(recorder->packages, 1);

  // The body begins after the empty line that ends the headers, four characters further on.
  auto body = [](const std::string& request) { return *Json::Parse(request.substr(request.find("\r\n\r\n") + 4)); };
  auto sent = received();
  // The two requests may arrive in either order. The one with two events is put second, so that
  // index 1 is the signed-in player below.
  if (body(sent[0]).Size() == 2) std::swap(sent[0], sent[1]);
  EXPECT_TRUE(sent[0].starts_with("POST /api/clientEvents/v1/insertAll ")) << sent[0];
  EXPECT_NE(sent[0].find("Authorization: Bearer access"), std::string::npos);
  // The data travels as JSON text inside a JSON string, and the page goes as its number.
  EXPECT_EQ(body(sent[0])[0]["jsonData"].Text(), R"({"page":21,"text":"\"ё\""})");
  EXPECT_TRUE(body(sent[0])[0]["demo"].Bool());
  EXPECT_EQ(body(sent[1])[1]["user"].Int(), 42);
  EXPECT_NE(sent[1].find("Authorization: Bearer his"), std::string::npos);
  // An event without data carries an empty string, not an empty object.
  EXPECT_EQ(body(sent[1])[1]["jsonData"].Write(), "\"\"");

  // Losing the focus sends what is waiting at once, though one event is no full package.
  Analytic::Send({"mq_left"});
  AppLifecycle::Shared().SetFocus(false);
  EXPECT_EQ(recorder->names.back(), "mq_left");
  AppLifecycle::Shared().SetFocus(true);

  // New settings don't move a deadline already set: the 30 seconds run out during the 35 that
  // follow, so one event goes with the next step although nine are asked for. After that the new
  // delay counts, and "mq_later" still waits after 1.5 seconds.
  remote->Send({{"analytics_config", R"({"Mode": 1, "EventCountToSend": 9, "MessageDelay": 2.9})"}});
  world.Run(35, 0.5f);  // the old deadline still stands
  Analytic::Send({"mq_late"});
  world.Step(0.01f);
  EXPECT_EQ(recorder->names.back(), "mq_late");
  Analytic::Send({"mq_later"});
  world.Run(1.5f, 0.1f);
  EXPECT_EQ(recorder->names.back(), "mq_late");
  // Mode 0 ends the gathering: the waiting event goes with the next step, and later ones leave
  // within Send itself.
  remote->Send({{"analytics_config", R"({"Mode": 0})"}});
  world.Step(0.01f);
  EXPECT_EQ(recorder->names.back(), "mq_later");
  Analytic::Send({"mq_single"});
  EXPECT_EQ(recorder->names.back(), "mq_single");
  unsetenv("MARQUELL_SERVER");
}

// An entry matches by a part of the text. "known" lets its first match through and drops the
// second, "noise" is dropped each time, and an error that no entry matches is reported with the
// token's value masked.
TEST(Analytics, ReportErrorsOnceWhereTheListSaysSo) {
  World world;
  struct : Owner {
    std::vector<std::string> headers;
    void Take(const AnalyticEvent& event) { headers.push_back(event.DataJson()["header"].Text()); }
  } events;
  Analytic::Sent.Subscribe(&events, &decltype(events)::Take);
  BuildObject(
      R"([{"is": "AnalyticsLogSender", "exceptionList": [{"Message": "known", "SendOnce": true}, {"Message": "noise"}]}])");
  // Errors may come from any thread. Each thread is joined before the next starts, which keeps the
  // order of the expected headers.
  for (const char* text : {"known 1", "known 2", "noise", "new {\"accessToken\":\"abc\"}"})
    std::thread([=] { MQLogger::LogError(text); }).join();
  MQLogger::LogWarning("only a warning");
  world.Step(0.01f);
  EXPECT_EQ(events.headers, (std::vector<std::string>{"known 1", "new {\"accessToken\":\"***\"}"}));
}

TEST(Attribution, PutsTheConversionDataRight) {
  Json data = AttributionProxy::Cleaned(
      *Json::Parse(R"({"http_referrer": "http://LocalHost/x", "campaign": "${PLATFORM}-${odd}",
    "attribution_os_version": " ", "other": 5})"),
      "id-1");
  // The key stays and its value becomes null, so both are checked.
  EXPECT_TRUE(data.Has("http_referrer") && data["http_referrer"].IsNull());
  // A placeholder that is known is filled in, an unknown one is left as it was written.
  EXPECT_EQ(data["campaign"].Text(), "Android-${odd}");
  EXPECT_NE(Json(data["attribution_os_version"]).Text(), " ");
  EXPECT_EQ(data["attributionId"].Text(), "id-1");
  EXPECT_EQ(data["other"].Int(), 5);
}

// With PageIdIsSlot the page matches any slot, and the sub page may be either of two. Equality has
// to hold from both sides. The lobby is no slot, so an equal sub page doesn't help it.
TEST(Locations, MayStandForAllSlots) {
  GameLocationEventData slots, brellow(GameOf("brellow").page, SubPageId::Game),
      lobby(PageId::GameSelector, SubPageId::None);
  slots.PageIdIsSlot = true;
  slots.SubPage = SubPageId::Rules;
  EXPECT_FALSE(slots == brellow);
  slots.AltSubPage = SubPageId::Game;
  EXPECT_TRUE(slots == brellow && brellow == slots);
  slots.SubPage = SubPageId::None;
  EXPECT_FALSE(slots == lobby);
}

// Until the vendor's library reports that it is available, calls are kept and then replayed in
// their order.
TEST(VendorAnalytics, WaitForTheClientInOrder) {
  struct Client : VendorAnalyticsClient {
    std::vector<std::string> heard;
    void SetUserId(const std::string& id) override { heard.push_back("user " + id); }
    void LogEvent(const std::string& name, const std::map<std::string, std::string>& values) override {
      heard.push_back(name + (values.empty() ? "" : " " + values.begin()->second));
    }
  };
  // Keeps the callback instead of calling it, so the test decides when the library is ready.
  struct Library : Owner, IVendorClient {
    std::function<void(std::string)> done;
    void CheckDependencies(std::function<void(std::string)> told) override { done = std::move(told); }
    void SetRemoteDefaults(const Json&, std::function<void()>) override {}
    void FetchRemoteValues(std::function<void(Fetched, std::string)>) override {}
    void ActivateRemoteValues(std::function<void()>) override {}
    const std::map<std::string, std::string>& RemoteValues() const override {
      static const std::map<std::string, std::string> none;
      return none;
    }
  } library;
  World world;
  FakePlayer player;
  ControllersManager::Instance().AddController(&library);
  auto client = std::make_shared<Client>();
  AnalyticsClients::Shared().analytics = client;

  VendorAnalytic analytics;
  // More than the waiting list holds. The oldest are kept: the user and mq_0 to mq_98 fill it, and
  // the later events are dropped. A change of user is still taken when the list is full, because
  // the vendor would otherwise go on with the old one; the event without data after it is not.
  for (int i = 0; i < 120; ++i)
    analytics.Send(AnalyticEvent("mq_" + std::to_string(i), {{{"page", GameOf("brellow").page}}}));
  player.userId = 7;
  analytics.UpdateUserInfo();
  analytics.Send(AnalyticEvent("mq_without_data"));
  analytics.CheckAndFixDependencies(
      *BuildObject(R"([{"is": "VendorDependencyCheckerLock"}])")->Get<VendorDependencyCheckerLock>());
  // Calling an empty std::function would throw, so the test ends here if the check never reached
  // the library.
  ASSERT_TRUE(library.done);
  EXPECT_TRUE(client->heard.empty());
  library.done("Available");
  ASSERT_EQ(client->heard.size(), 102u);  // the first user, 99 events, the second user, and once more
  EXPECT_EQ(client->heard[0], "user 0");
  EXPECT_EQ(client->heard[1], "mq_0 Brellow");
  EXPECT_EQ(client->heard[99], "mq_98 Brellow");
  EXPECT_EQ(client->heard[100], "user 7");
  // Client and flag are shared by the process; a plain client and false are put back for later
  // tests.
  AnalyticsClients::Shared().analytics = std::make_shared<VendorAnalyticsClient>();
  IVendorClient::IsVendorInitialized = false;
}
