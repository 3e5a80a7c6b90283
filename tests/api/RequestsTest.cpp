/*
 * Pins down what the client's requests look like on the wire: method, address, route name and
 * body. The functions that build requests are called directly and the results compared as text,
 * first for those that are the same everywhere, then for those that change with the market in use.
 * Further tests cover the escaping of outside text in addresses, the news of an installation that
 * is repeated until a server has answered, and the reading of answers that aren't proper JSON.
 * Nothing is sent: where an answer matters, the test calls the request's callback itself.
 */
#include <gtest/gtest.h>

#include "api/IInstallation.h"
#include "api/requests/GameRequests.h"
#include "api/requests/MessageRequests.h"
#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "core/market/InfoMQContainer.h"
#include "core/names/GameName.h"
#include "engine/base/Log.h"
#include "features/battles/BattleRequests.h"
#include "features/bonuses/BonusRequests.h"
#include "features/jackpots/JackpotRequests.h"
#include "features/lootboxes/BoxRequests.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "features/payments/PaymentRequests.h"
#include "features/piggybank/PiggyBankRequests.h"
#include "features/promo/CampaignRequests.h"
#include "support/FakePlayer.h"
#include "support/LogEar.h"

namespace api {
namespace {

// Joins the groups of requests under one short name; their functions are called without an object.
struct F : SignInRequests,
           GameRequests,
           MessageRequests,
           features::battles::BattleRequests,
           features::bonuses::BonusRequests,
           features::jackpots::JackpotRequests,
           features::lootboxes::BoxRequests,
           features::marketplace::MarketplaceRequests,
           features::payments::PaymentRequests,
           features::piggybank::PiggyBankRequests,
           features::promo::CampaignRequests {};

using features::battles::SearchBattleData;
using features::marketplace::PurchaseProductData;

// "POST /api/v2/bids CreateBidBattle {...}"
std::string Line(const Request& request) {
  // A request without a body ends after its route, with no trailing space. An empty address leaves
  // two spaces in a row, which the expected lines below rely on.
  return NameOf(request->type) + " " + request->subUrl + " " + request->route +
         (request->body.IsNull() ? "" : " " + request->body.Write());
}

class Requests : public testing::Test {
 protected:
  // The market is shared by the whole process. Giving it back in the destructor also works when a
  // check has failed halfway, so the next test starts in the default market.
  ~Requests() override { InfoMQContainer::Use(nullptr); }
  // Switches the market for the requests built afterwards; those that exist already keep their
  // address.
  static void GoToNigeria() {
    InfoMQContainer::Use(std::make_shared<InfoMQContainer>(
        ReadRecord<InfoMQContainer>(*Json::Parse(R"({"typeServer": "Custom", "customPort": "localhost"})"))));
  }
  FakePlayer player;
  const std::string play = "/api/v2/brellow/play";
};

// A value that is written wrongly here costs somebody money.
TEST_F(Requests, ThatMoveMoneyOrDifferByMarketAreExact) {
  SearchBattleData search{GameName::Tulmac, Decimal(0.1), 20, ScoreStrategyType::WIN_SUM, PairType::SEARCH_OPPONENT};
  // The product's number is 2^53 + 1, the first whole number that a double can't hold: on a way
  // through double it would become 9007199254740992, another product.
  PurchaseProductData product{3, 2, 1, 9007199254740993};
  // What is compared is the exact text, including the order of the fields. An amount such as 0.1
  // must keep its short form, an id of 0 is written while one that wasn't given is left out, and
  // 18446744073709551615, the largest unsigned 64-bit number, must not turn negative. The promo
  // code is a bare JSON string, not an object.
  const std::pair<Request, const char*> everywhere[] = {
      {F::PlayGame(Decimal(0.1), {}, play), R"(POST /api/v2/brellow/play PlayGame {"bet":0.1})"},
      {F::PlayGame(1, Json::Object({{"buy", 1}}), play, 0),
       R"(POST /api/v2/brellow/play PlayGame {"bet":1,"jackpotId":0,"input":{"buy":1}})"},
      {F::PlayGame(Decimal(2.5), 0LL, 3, play),
       R"(POST /api/v2/brellow/play PlayGame {"bet":2.5,"battleId":0,"input":3})"},
      {F::PlayGameTextMode(5, play), R"(POST /api/v2/brellow/play PlayTextGame {"bet":5})"},
      {F::GetMysteryBoxID(1, {}), R"(POST /api/v2/mysteryBox/play GetMysteryBox {"bet":1})"},
      {F::TransactionStart(Decimal(10.25)),
       R"(POST /api/v2/payments/purchase/transaction/start TransactionStart {"amount":10.25})"},
      {F::WithdrawBankTransactionStart(50, 9007199254740993, "BANK"),
       R"(POST /api/v2/payments/withdraw/transactions/start WithdrawTransactionStart {"amount":50,"bankTransferRecipientId":9007199254740993,"creditCardId":0,"phone":null,"phoneProvider":null,"type":"BANK"})"},
      {F::RemoveWithdrawTransaction(31), "DELETE /api/v2/payments/withdraw/transactions/31 RemoveWithdrawTransaction"},
      {F::PostPiggyBankWithdraw(), "POST /api/v2/piggy-bank/withdraw PiggyBankWithdrawPost"},
      {F::BuyMarketplaceProduct(product),
       R"(POST /api/v2/products/9007199254740993/purchase GetProductID {"pickUpPointId":3,"amount":2,"ticketPurchaseRatesIndex":1})"},
      {F::BuyMarketplaceDigitalProduct(product),
       R"(POST /api/v2/products/9007199254740993/purchase GetProductID {"amount":2,"ticketPurchaseRatesIndex":1})"},
      {F::BuyRaffleTickets(9007199254740993, 12, 0),
       R"(POST /api/v2/raffles/9007199254740993/tickets/purchase GetRaffleID {"countTickets":12,"ticketPurchaseRatesIndex":0})"},
      {F::CheckTicketRequests(18446744073709551615ull), "GET /api/v2/raffles/18446744073709551615/request GetRaffleID"},
      {F::PostApplyPromo("SUMMER"), R"(POST /api/v2/promocode/apply ApplyPromoCode "SUMMER")"},
      {F::ParticipateInCampaign(12, "3"), "GET /api/v2/user-bonus-campaign/12/3/activate PromoCampaignParticipate"},
  };
  for (const auto& [request, line] : everywhere) EXPECT_EQ(Line(request), line);

  // A function rather than a list, because the requests must be built anew after the market has
  // changed.
  auto byMarket = [&] {
    return std::vector<std::string>{
        Line(F::Purchase("T1")),
        Line(F::DisplayTransaction("T1")),
        Line(F::GetPurchaseTransactionsList(0)),
        Line(F::GetPurchaseTransactionConfig()),
        Line(F::TransactionStart(10, 44)),
        Line(F::PostBonusCreate(6)),
        Line(F::PostBonusFinish(6)),
        Line(F::PostCreateBattleBid(search)),
        Line(F::TryFinishBattle(42)),
    };
  };
  // In the default market the payment start with a bank code has no address of its own, so its
  // line shows two spaces after POST.
  EXPECT_EQ(
      byMarket(),
      (std::vector<std::string>{
          R"(GET /api/v2/payments/purchase Purchase {"transactionId":"T1"})",
          R"(POST /api/v2/payments/purchase/transaction/displayed DisplayTransaction {"transactionId":"T1"})",
          R"(POST /api/v2/payments/purchase/transactions PurchaseTransactionsList {"intervalFirstIndex":0})",
          "GET /api/v2/payments/purchase/configuration PurchaseTransactionsConfig",
          R"(POST  TransactionCoralPayStart {"amount":10,"bankCode":44})",
          "POST /api/v2/bonus-money/create/6 BonusesAccountsCreate",
          "POST /api/v2/bonus-money/6/cancel BonusesAccountsFinish",
          R"(POST /api/v2/bids CreateBidBattle {"gameType":"TULMAC","bet":0.1,"spins":20,"scoreStrategy":"WIN_SUM","pairType":"SEARCH_OPPONENT"})",
          "POST /api/v2/battles/42/try-finish TryFinishBattle",
      }));
  // From here on the same calls must give other addresses. The payments move below "nig", the
  // bonus requests stay as they were, and now the two battle requests are the ones with an empty
  // address. The bodies don't change.
  GoToNigeria();
  EXPECT_EQ(
      byMarket(),
      (std::vector<std::string>{
          R"(GET /api/v2/payments/nig/purchase/paystack/transactions/ Purchase {"transactionId":"T1"})",
          R"(POST /api/v2/payments/nig/purchase/transactions/displayed DisplayTransaction {"transactionId":"T1"})",
          R"(POST /api/v2/payments/nig/purchase/transactions PurchaseTransactionsList {"intervalFirstIndex":0})",
          "GET /api/v2/payments/nig/purchase/paystack/configuration PurchaseTransactionsConfig",
          R"(POST /api/v2/payments/nig/purchase/coralpay/transactions/start TransactionCoralPayStart {"amount":10,"bankCode":44})",
          "POST /api/v2/bonus-money/create/6 BonusesAccountsCreate",
          "POST /api/v2/bonus-money/6/cancel BonusesAccountsFinish",
          R"(POST  CreateBidBattle {"gameType":"TULMAC","bet":0.1,"spins":20,"scoreStrategy":"WIN_SUM","pairType":"SEARCH_OPPONENT"})",
          "POST  TryFinishBattle",
      }));
}

TEST_F(Requests, KeepWhatComesFromOutsideInItsPlace) {
  // An id from outside stays one segment of the path: "/" becomes %2F, "?" becomes %3F and "="
  // becomes %3D. Otherwise this one would climb out of "bids" and reach another address. The dots
  // may stay, since without a slash they lead nowhere.
  EXPECT_EQ(F::PostPreAcceptBattle("../../wallet?x=1")->subUrl, "/api/v2/bids/..%2F..%2Fwallet%3Fx%3D1/pre-accept");
  EXPECT_TRUE(F::PostPreAcceptBattle("A1")->ignoreErrorHandler);
  EXPECT_EQ(F::GetCollectableJackpotProgress(4, "free spins")->subUrl,
            "/api/v3/self_jackpot/4/progress?gameType=free%20spins");
  // The exception: the emoji's text is a query of its own, so its "?" and "=" must arrive
  // unescaped.
  EXPECT_EQ(F::PostSendEmoji("?type=FIRE")->subUrl, "/api/v2/emoji?type=FIRE");
  EXPECT_EQ(F::SubscribeToPushTopic("news/all")->subUrl, "/api/v2/notifications/push/channels/news%2Fall/subscribe");
}

// Holds the news in memory. Forgetting leaves an empty text, for which a sign-in request carries
// no "additionalData".
struct Installation : Owner, IInstallation {
  std::string news = "updated_just_now";
  std::string News() const override { return news; }
  void ForgetNews() override { news.clear(); }
};

TEST_F(Requests, TellOfAnInstallationUntilAServerHeardIt) {
  Installation installation;
  ControllersManager::Instance().AddController(&installation);
  int answers = 0;
  // The requests wrap this callback with their own handling of the news; the count shows that the
  // caller still hears of both answers.
  auto count = [&](const ReqEvtArgs&) { ++answers; };

  Request first = F::AuthMessage(count, "");
  EXPECT_EQ(first->token, "") << "nobody has let him in yet";
  EXPECT_EQ(first->body["additionalData"].Text(), "{appInstalledOrUpdated:updated_just_now}");
  // An empty answer, as when no server was reached: the news must be kept and go out again with
  // the next request.
  first->callback(ReqEvtArgs());

  Request second = F::RefreshToken("A1", "R1", count, "FP");
  // The refresh token takes the place of the access token as the request's authorization, and the
  // old access token travels in the body.
  EXPECT_EQ(second->token, "R1");
  EXPECT_EQ(second->body["accessToken"].Text(), "A1");
  EXPECT_EQ(second->body["deviceInfo"].Entries().size(), 10u) << "eight facts, the fingerprint and the news";
  // A server has answered with 200, so the news counts as told, and the request built next must
  // lack it.
  second->callback(ReqEvtArgs("", 200, "{}"));

  EXPECT_FALSE(F::AuthMessage({}, "")->body.Has("additionalData"));
  EXPECT_EQ(answers, 2);
}

TEST(Answers, AreAlwaysAnObjectToReadFrom) {
  std::string log;
  // The ear ends each message with a line break, so counting line breaks below counts what was
  // logged.
  LogEar ear([&](const std::string& line) { log += line + "\n"; });
  // The text is parsed while the answer is constructed, so making a temporary is enough. An empty
  // text and an empty array count as an answer without content and are not worth a line in the
  // log.
  for (const char* quiet : {"", "[]", "{}", R"({"a":1})"}) ReqEvtArgs("GetProfile", 200, quiet);
  EXPECT_EQ(log, "");
  // A filled array, a page of HTML and JSON that is cut off in the middle: each still gives an
  // empty-handed reader an object, and the raw text stays in content.
  for (const char* faulty : {"[1]", "<html>", R"({"accessToken":"SECRET", "refreshTok)"}) {
    ReqEvtArgs answer("GetProfile", 200, faulty);
    EXPECT_TRUE(answer.parsedContent.IsObject());
    EXPECT_EQ(answer.content, faulty);
  }
  EXPECT_EQ(std::ranges::count(log, '\n'), 5) << log;
  // The cut-off answer holds a token. It may stay in content, but the message about the faulty
  // text must not quote it.
  EXPECT_EQ(log.find("SECRET"), std::string::npos) << log;
  // The description gives the status by name, Forbidden for 403, not as a number.
  EXPECT_EQ(ReqEvtArgs("GetProfile", 403, "{}").ToString(), "key:GetProfile | statusCode: Forbidden | content: {}");
}

}  // namespace
}  // namespace api
