#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Home.h"
#include "engine/ui/Canvas.h"
#include "features/bonuses/BonusesController.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "models/PlayerModel.h"
#include "standin/Visitor.h"
#include "support/Journey.h"
#include "support/NewPhone.h"

using namespace core;

namespace {

// Somebody who comes for the first time, and comes again: the casino knows him by what it has written down.
struct Newcomer : Journey {
  static inline std::string received;  // by his phone
  Visitor his{casino};                 // what he does many times over

  explicit Newcomer(const std::filesystem::path& memory)
      : Journey({.demo = true, .seed = 3, .memory = memory, .text = [](const std::string& text) { received = text; }}) {
  }
  void TestBody() override {}

  void Write(const std::string& field, const std::string& text) {
    Tap(field, 0.1f);
    engine::Touch::Current().Type(text);
    world->Run(0.1f);
  }
  bool IsOn(const std::string& step) {
    return Until([&] {
      Object* shown = At("LoginPage/Steps/" + step);
      return shown && shown->Get<engine::Canvas>()->IsEnabled();
    });
  }
  void SignUp() {
    ASSERT_TRUE(ArrivesInLobby());
    world->Run(1);
    Tap("DemoPanel/Login");
    ASSERT_TRUE(IsOn("Phone"));
    Write("Steps/Phone/Number/Line", "331112233");
    Tap("Phone/End/Continue");
    ASSERT_TRUE(IsOn("Code"));
    ASSERT_TRUE(received.starts_with("Your code is "));
    Write("Code/Digits/Boxes/Line", received.substr(received.size() - 5));
    ASSERT_TRUE(IsOn("Agreement"));
    Tap("Steps/Agreement/Agreements/All/PUBLIC_CONTRACT/Box");
    Tap("Agreement/End/Continue");
    ASSERT_TRUE(IsIn());
  }
  bool IsIn() {
    const bool isIn = Until([&] { return !IsDemo() && PageIs(PageId::GameSelector); });
    his.accessToken = models::GetModel<models::PlayerModel>()->AccessToken();
    return isIn;
  }
  void PayIn(int amount) {
    auto* deposits = GetController<features::payments::PayInTransactionProxy>();
    deposits->StartCardPayment(amount, [](bool, const api::ReqEvtArgs&) {});
    ASSERT_TRUE(Until([&] { return deposits->IsPaying(); }));
    his.Pay(deposits->Paying());
    ASSERT_TRUE(Until([&] { return !deposits->IsPaying(); }));
  }
  void Bet(int times) {  // 1 in Brellow; free spins that he wins are played, too
    for (int paid = 0, left = 0; paid < times || left > 0;) {
      auto play = his.Post("/api/v2/brellow/play", R"({"bet":1})");
      ASSERT_EQ(play.status, 200) << play.body;
      paid += left == 0;
      left = static_cast<int>(play["output"]["fs_left"].Int());
      his.Post("/api/v2/brellow/finish");
    }
  }
  double Purse(const std::string& currency) {  // of what waits to be seen, too
    const Json balance = his.Get("/api/v2/profile")["playerBalance"];
    double sum = 0;
    for (const Json& one : balance["bonusBalances"].Items())
      if (one["currency"].Text() == currency) sum = one["balance"].Double() + one["unconfirmedBalance"].Double();
    return sum;
  }
};

}  // namespace

TEST(FirstMonthJourney, WhatTheCasinoPromisesComesTrue) {
  const std::filesystem::path memory = engine::BuildFolder() / "test-data" / std::to_string(getpid()) / "casino.json";
  double wheels = 0, money = 0;
  {
    Newcomer he(memory);
    ASSERT_NO_FATAL_FAILURE(he.SignUp());
    EXPECT_EQ(he.casino.Balance(), "0.00");
    EXPECT_EQ(he.his.Get("/api/v2/profile")["subscription"], Json());
    EXPECT_EQ(he.his.Get("/api/v2/payments/cards")["cards"].Size(), 0u);

    // A bonus on top of his first deposit, which brings a status, too.
    EXPECT_EQ(he.his.Post("/api/v2/bonus-money/create/1002").status, 200);
    ASSERT_NO_FATAL_FAILURE(he.PayIn(100));
    EXPECT_TRUE(he.Until([&] { return he.Balance() == 100; }));
    const Json bonus = he.his.Get("/api/v2/bonus-money")["items"][0];
    EXPECT_EQ(bonus["status"].Text() + " " + bonus["balance"].Text(), "IN_PROGRESS 115.00");
    EXPECT_EQ(he.his.Get("/api/v2/profile")["subscription"]["vipStatus"].Text(), "BRONZE");

    // His bets fill all that fills, and none of them is counted twice.
    he.his.Get("/api/v2/user-bonus-campaign/6/61/activate");  // ten bets of 1
    wheels = he.Purse("WHEEL_OF_FORTUNE");
    ASSERT_NO_FATAL_FAILURE(he.Bet(100));
    EXPECT_EQ(he.his.Get("/api/v2/piggy-bank/balance-info")["balance"].Double(), 6);
    EXPECT_EQ(he.Purse("MYSTERY_BOX"), 2);
    EXPECT_EQ(he.Purse("WHEEL_OF_FORTUNE"), wheels + 1);
    const Json prize = he.his.Get("/api/v1/achievements/getPrize/2").json;  // of whoever turns the reels 100 times
    EXPECT_EQ(prize["prize"].Text() + " " + prize["prizeCount"].Text(), "WHEEL_OF_FORTUNE 5");
    wheels = he.Purse("WHEEL_OF_FORTUNE");

    // He takes money out, to the card with which he has paid.
    const Json card = he.his.Get("/api/v2/payments/cards")["cards"][0];
    EXPECT_EQ(he.his
                  .Post("/api/v2/payments/withdraw/transactions/start",
                        Json::Object({{"type", "card"}, {"amount", 20}, {"creditCardId", card["id"]}}).Write())
                  .status,
              200);
    money = std::stod(he.casino.Balance());
  }
  EndClient();
  Newcomer he(memory);
  ASSERT_TRUE(he.ArrivesInLobby());
  ASSERT_TRUE(he.IsIn());
  EXPECT_EQ(std::stod(he.casino.Balance()), money);
  EXPECT_EQ(he.Purse("WHEEL_OF_FORTUNE"), wheels);
  const char* withdrawals = "/api/v2/payments/withdraw/transactions";
  for (auto [time, status] : {std::pair(0, 1), {60, 4}, {180, 0}}) {  // requested, on its way, there
    he.casino.Turn(std::chrono::seconds(time));
    EXPECT_EQ(he.his.Post(withdrawals)["transactions"][0]["status"].Int(), status) << time;
  }

  // The month ends, and with it his bonus and the campaigns; the next ones wait.
  he.casino.Turn(std::chrono::hours(24 * 31));
  he.his.Refresh();
  EXPECT_EQ(he.his.Get("/api/v2/bonus-money")["items"][0]["status"].Text(), "FINISHED");
  const Json campaigns = he.his.Get("/api/v2/user-bonus-campaign")["bonusCampaigns"];
  EXPECT_GT(campaigns.Size(), 0u);
  for (const Json& one : campaigns.Items()) EXPECT_TRUE(one["activated"].IsNull());
}
