/*
 * Checks where the remote settings come from: built-in defaults, the casino's own service or a
 * vendor's library, whichever the player's data names. The fixture builds the real configuration
 * components from a template and puts a transport under them that keeps requests instead of
 * sending them. A test names a service, answers the kept requests by number or lets the world's
 * time run, and then reads the values and the counts of successes and failures. Time passes only
 * when a test moves the world, so waits of minutes cost nothing.
 */
#include <gtest/gtest.h>

#include "api/GatekeeperRemoteConfig.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/market/CountryContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "core/remote/CDNSwitcher.h"
#include "core/vendor/IVendorClient.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "support/FakePlayer.h"
#include "support/QuietTransport.h"

namespace api {
namespace {

// Stands in for the network: requests pile up in order and are answered when a test says so, which
// allows late answers and answers to questions that are already out of date.
struct Transport : Owner, QuietTransport {
  std::vector<Request> sent;
  void SendRequest(Request request) override { sent.push_back(request); }
  void Answer(int number, int status, std::string text) {
    // With at(), a request that was never sent fails the test with an exception instead of reading
    // beyond the vector.
    sent.at(number)->callback(ReqEvtArgs("RemoteConfig", status, std::move(text)));
  }
};

class RemoteValues : public testing::Test, public Owner {
 protected:
  RemoteValues() {
    ControllersManager::Instance().AddController(&transport);
    Object* object = Template::FromJson(*Json::Parse(R"({"name": "Config", "components": [
      {"is": "GatekeeperRemoteConfig"}, {"is": "DefaultRemoteConfig"}, {"is": "VendorRemoteConfigController"},
      {"is": "VendorDependencyCheckerLock"},
      {"is": "RemoteConfig", "services": [":DefaultRemoteConfig", ":GatekeeperRemoteConfig", ":VendorRemoteConfigController"],
       "defaultService": ":DefaultRemoteConfig"}]})"))
                         .Build(nullptr);
    config = object->Get<RemoteConfig>();
    // Both counters start before a service is named, so a test sees each announcement from the
    // first on.
    config->RemoteValuesReceived.Subscribe(this, [this] { ++received; });
    config->RemoteValuesErrorReceived.Subscribe(this, [this] { ++failed; });
    world.Step(0);
  }
  // The service is read from the player's model, so the field must be set before the event is
  // raised.
  void Name(const char* service) {
    player.remoteService = service;
    player.ModelUpdated.Raise();
  }

  World world;
  FakePlayer player;
  Transport transport;
  RemoteConfig* config;
  int received = 0, failed = 0;
};

TEST_F(RemoteValues, AreTheDefaultsUntilAServiceAnswers) {
  EXPECT_DOUBLE_EQ(config->GetDoubleValue(RemoteConfigParam::ZeroBalanceMinimum), 0.1);
  EXPECT_EQ(config->GetStringValue(RemoteConfigParam::IconVariantPrefix, "Brellow"), "Default");
  EXPECT_FALSE(config->GetBoolValue(RemoteConfigParam::AutoSpinsContinue, "AllGames"));
  EXPECT_EQ(config->GetJsonValue(RemoteConfigParam::CardsEnabled)["disabled"][0].Int(), -1);
  EXPECT_FALSE(config->IsRemoteValuesReceivedOrError());

  // An unknown service is settled at once: the defaults count as received, so whoever waits for
  // the settings can go on.
  Name("a service that this build lacks");
  EXPECT_TRUE(config->IsRemoteValuesReceivedOrError());
  EXPECT_EQ(received, 1);
  EXPECT_TRUE(config->GetBoolValue(RemoteConfigParam::TutorialEnabled));
  config->UpdateRemoteValues();
  world.Step(0);
  EXPECT_EQ(received, 2) << "an order doesn't wait for what never comes";
}

TEST_F(RemoteValues, BelongToOnePlayer) {
  Name("GateKeeper");
  ASSERT_EQ(transport.sent.size(), 1u);
  EXPECT_TRUE(transport.sent[0]->ignoreErrorHandler);
  // The values come in loose forms: a flag as text, a number with a decimal comma that must read
  // as 7.5, and a null, which leaves the default "HideAll" in force. The last key ends in the name
  // of a game, which the getter is given separately.
  transport.Answer(0, 200, R"({"jackpot": "true", "zero_balance_time": "7,5", "personal_agreements": {"enabled": true},
                               "max_win_show": null, "is_autospins_continue_after_FS_Brellow": true})");
  EXPECT_EQ(received, 1);
  EXPECT_TRUE(config->GetBoolValue(RemoteConfigParam::Jackpot));
  EXPECT_FLOAT_EQ(config->GetFloatValue(RemoteConfigParam::ZeroBalanceTime), 7.5f);
  EXPECT_TRUE(config->GetJsonValue(RemoteConfigParam::PersonalAgreements)["enabled"].Bool());
  EXPECT_EQ(config->GetStringValue(RemoteConfigParam::MaxWinShow), "HideAll");
  EXPECT_TRUE(config->GetBoolValue(RemoteConfigParam::AutoSpinsContinue, "Brellow"));

  // Somebody signs in, and out again before the answer came: it is nobody's.
  player.DemoUpdated.Raise(false);
  // The earlier player's values are dropped as soon as the player changes, before any new answer
  // has come.
  EXPECT_FALSE(config->GetBoolValue(RemoteConfigParam::Jackpot));
  // Signing in sent request 1 and signing out sends request 2. The answer to request 1 comes after
  // that and must change nothing, neither the values nor the count; the failure of request 2 is
  // the one that is counted.
  player.DemoUpdated.Raise(true);
  transport.Answer(1, 200, R"({"jackpot": "true"})");
  EXPECT_FALSE(config->GetBoolValue(RemoteConfigParam::Jackpot));
  transport.Answer(2, 500, "");
  EXPECT_EQ(received, 1);
  EXPECT_EQ(failed, 1);
}

TEST_F(RemoteValues, AreAskedForUntilTheyCome) {
  Name("GateKeeper");
  // The pause doubles with each failure, from 5 seconds up to 300: 5, 10, 20, 40, 80, 160, then
  // 300. Each round runs 4.5 seconds, in which no question may follow, and then the rest of the
  // pause less 4, so it ends half a second after the next question is due. After the first failure
  // that is 4.5 + 1 = 5.5 seconds.
  for (int failures = 0; failures < 12; ++failures) {
    ASSERT_EQ(transport.sent.size(), failures + 1u);
    transport.Answer(failures, 502, "");
    world.Run(4.5f, 0.5f);
    EXPECT_EQ(transport.sent.size(), failures + 1u) << "a casino in trouble isn't met by a pile of questions";
    world.Run(std::min(5 << failures, 300) - 4, 0.5f);
  }
  transport.Answer(12, 200, R"({"jackpot": "true"})");
  EXPECT_TRUE(config->GetBoolValue(RemoteConfigParam::Jackpot));
  // 400 seconds are longer than the longest pause, so a question still planned after the success
  // would show up here.
  world.Run(400, 1);
  EXPECT_EQ(transport.sent.size(), 13u);
}

TEST_F(RemoteValues, NameTheServerOfDownloads) {
  // A reference into the market's shared data, not a copy: what is written here is what the
  // switcher falls back on, and it outlives the test, hence the clear() at the end.
  std::string& own = const_cast<CountryData&>(CountryContainer::Current()).assetsUrl.dev;
  own = "https://market.test/";
  auto* switcher = config->Host()->Add<CDNSwitcher>();
  world.Step(0);
  Name("GateKeeper");
  transport.Answer(0, 200, R"({"cdn_url": "https://files.test/"})");
  EXPECT_EQ(switcher->CurrentCdnPath(), "https://files.test/");
  // Another player brings a new question, number 1. Its empty address must not replace the
  // market's own.
  player.SignIn(7);
  transport.Answer(1, 200, R"({"cdn_url": ""})");  // without any, no game could be loaded
  EXPECT_EQ(switcher->CurrentCdnPath(), own);
  own.clear();
}

// The vendor's library on a phone, which answers on a later frame.
struct Vendor : Owner, IVendorClient {
  std::string status = "Available";
  Fetched result = Fetched::Success;
  // An empty text stands for a value that isn't set: the test below expects the default "HideAll"
  // for it.
  std::map<std::string, std::string> values = {{"jackpot", "true"}, {"max_win_show", ""}};
  int checks = 0;

  void CheckDependencies(std::function<void(std::string)> done) override {
    ++checks;
    // The status is read when the callback runs, not when the check was asked for, so a test may
    // still change it in between.
    World::Current().Later([this, done] { done(status); });
  }
  void SetRemoteDefaults(const Json&, std::function<void()> done) override { World::Current().Later(done); }
  void FetchRemoteValues(std::function<void(Fetched, std::string)> done) override {
    World::Current().Later([this, done] { done(result, "noon"); });
  }
  void ActivateRemoteValues(std::function<void()> done) override { World::Current().Later(done); }
  const std::map<std::string, std::string>& RemoteValues() const override { return values; }
};

TEST_F(RemoteValues, ComeFromTheVendorWhereThereIsOne) {
  Vendor vendor;
  ControllersManager::Instance().AddController(&vendor);
  Name("vendor");
  // The vendor's steps follow one another, each answering through Later, so one step of the world
  // would not be enough.
  world.Run(0.2f);
  EXPECT_EQ(received, 1);
  EXPECT_TRUE(config->GetBoolValue(RemoteConfigParam::Jackpot));
  EXPECT_EQ(config->GetStringValue(RemoteConfigParam::MaxWinShow), "HideAll");

  // A throttled fetch counts as a failure. The second update must also go without another check of
  // the dependencies, which is why the count of checks stays at 1.
  vendor.result = IVendorClient::Fetched::Throttled;
  config->UpdateRemoteValues();
  world.Run(0.2f);
  EXPECT_EQ(failed, 1);
  EXPECT_EQ(vendor.checks, 1);
  // The flag is static and would tell the next test that the vendor's library is ready.
  IVendorClient::IsVendorInitialized = false;
}

// The casino takes this device for one that has the vendor's library.
TEST_F(RemoteValues, ComeFromTheCasinoWhereTheVendorIsMissing) {
  // No vendor client was added here, so naming the vendor must lead to a question to the casino
  // instead.
  Name("vendor");
  ASSERT_EQ(transport.sent.size(), 1u);
  transport.Answer(0, 200, R"({"jackpot": "true"})");
  EXPECT_TRUE(config->GetBoolValue(RemoteConfigParam::Jackpot));
}

}  // namespace
}  // namespace api
