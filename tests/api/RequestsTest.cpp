#include <gtest/gtest.h>

#include "api/GameModule.h"
#include "api/GameRequestsSubDomains.h"
#include "api/IInstallation.h"
#include "api/NetworkMessagesFactory.h"
#include "api/RequestsSubDomains.h"
#include "core/ControllersManager.h"
#include "core/GameNameMapping.h"
#include "core/PageNameMapping.h"
#include "core/SeverActionPageMapping.h"
#include "engine/base/Log.h"

namespace api {
namespace {

using F = NetworkMessagesFactory;

// "POST /api/v2/bids CreateBidBattle {...}"
std::string Line(const Request& request) {
  return NameOf(request->type) + " " + request->subUrl + " " + NameOf(request->key) +
         (request->body.IsNull() ? "" : " " + request->body.Write());
}

class Requests : public testing::Test {
 protected:
  ~Requests() override { RequestsSubDomains::UseMarket(Country::Belarus); }
  const std::string t = "TOKEN", play = "/api/v2/brellow/play";

  std::vector<Request> All() {
    return {
        // SignIn
        F::AuthMessage({}, "x"), F::RefreshToken(t, t, {}, "x"), F::RegisterInstall(t),
        F::AttributionData(Json::Object(), t), F::Login("x", "x", t, "x"), F::RequestCode("x", t),
        F::ConfirmSMSCode("x", "x", t, "x"), F::Register("x", "x", "x", t, "x"), F::ResetPassword("x", "x", t),
        F::ConfirmResetPasswordCode("x", t), F::GetUnblockCode("x", t), F::UnblockUser("x", "x", t, "x"),
        // Account
        F::GetProfile(t), F::SetEmailSubscription(true, t), F::SetSmsSubscription(true, t),
        F::ChangePassword("x", "x", t), F::BlockUser("x", "x", t), F::RegisterChatBotEmail("x", t),
        F::ConfirmChatBotEmail("x", t), F::RequestEmailCode("x", t), F::UpdateEmail("x", "x", t),
        F::GetPersonalAgreements(t), F::SendPersonalAgreements(t, Json::Object()), F::GetRegistrationDate(t),
        F::UpdateFile({}, t), F::GetProfileData(t, Json::Object()), F::PostResetData(t, "/part"),
        F::GetProfileDataPATCH(t, Json::Object(), "/part"), F::GetChangePATCH(t, "/part"),
        F::GetProfileAvatar(Json::Object(), t), F::GetRandomAvatarData(Json::Object(), t, "/part"),
        F::GetProfileAvatar(t), F::ProfileChangeName(t),
        // Payment
        F::TransactionStart(2.5, t), F::Upsale(2.5, t), F::GetEripBankLongLink("x", "x", 2.5, "x", t),
        F::GetEripBankShortLink("x", "x", 2.5, t), F::SendEripBankLinkBySms("x", t), F::SendEripBankLinkByPush("x", t),
        F::GetPurchaseTransactionsList(t, 7), F::GetPurchaseTransactionConfig(t), F::DisplayTransaction("x", t),
        F::Purchase("x", t), F::GetClosedTransactionsCount(t), F::WithdrawTransactionStart(Json::Object(), t),
        F::WithdrawBankTransactionStart(2.5, 8, "x", t), F::GetWithdrawTransactionsList(t, 7),
        F::GetWithdrawTransactionConfig(t), F::RemoveWithdrawTransaction(8, t), F::GetCardsList(t), F::GetOplatiList(t),
        F::DeleteCreditCard("x", t), F::DeleteOplatiWallet("x", t), F::SendPayOutSms(Json::Object(), t),
        F::PayOutCheckEripBankUser(Json::Object(), t),
        // Bonus
        F::GetPiggyBankBalanceInfo(t), F::PostPiggyBankWithdraw(t), F::PostBonusCreate(8, t), F::PostBonusFinish(8, t),
        F::GetSubscriptionPrivilegesAndRules(t), F::ActivateTrialSubscription(t, "x"), F::GetProgressVipStatus(t),
        F::GetProgressPopupVipStatus(t),
        // Message
        F::GetInboxes(t, 7, 7), F::GetNextInboxes(t), F::GetInboxById(t, 7), F::GetInboxCount(t),
        F::RemoveInboxes(t, {1, 2}), F::MarkAsReedInboxes(t, {1, 2}), F::GetNews(t), F::GetInApps(t),
        F::ReadNotification(7, NotificationType::InApp, t), F::ReadAllInAppsByType({"NEWS"}, t), F::GetQuiz(t),
        F::StartQuiz(7, t), F::CompleteQuiz(7, t), F::AnswerQuizQuestion(7, 7, {1, 2}, t), F::GetHolidayEventInfo(t),
        F::GetHolidayEventRules(t), F::GetHolidayEventText(t), F::SaveHolidayEvent("x", t), F::GetTutorials(t),
        F::SetTutorial(t, "x"), F::UpdatePushToken(t, t), F::SubscribeToPushTopic("x", t),
        F::UnsubscribeFromPushTopic("x", t),
        // Service
        F::GetRemoteConfig(t), F::SendEvent(AnalyticEvent("mq_test"), t), F::SendEvent({}, t),
        F::ClientConfiguration(t), F::GetClientConfigurationSegmented(ClientConfigurationSegmentedData{}, t),
        F::ClientConfigurationRateUs(t), F::PutClientCustomData("x", "x", t), F::GetDifferenceLobby(8, t),
        F::FavouriteStateChange(PageId::Brellow, t), F::GetCustomPreloader(t), F::GetServerTime(t), F::SupportStart(t),
        // Campaign
        F::GetAllCampaigns(t), F::ParticipateInCampaign(t, 7, "x"), F::ParticipateInCampaignForce(t, 7, "x"),
        F::GetCampaignsHistory(t, 7, "x"), F::CheckGameExistInCampaigns(t, "x"), F::CheckNewCampaignsAvailable(t),
        F::GetBonusBalance(t), F::GetSmallContests(t), F::PostContestsUrlPart(t, "/part"), F::PostContestsLobby(t),
        F::PUTContestsUrlPart(t, "/part"), F::PostCheckClipBoard(t, "x"), F::PostApplyPromo(t, "x"),
        F::PostHistoryPromo(t, 7, 7), F::GetReferralCode(t), F::GenerateReferralCode(t),
        F::GetReferralStatistics(t, 7, 7),
        // Reward
        F::GetAchievementsInfo(t, 7, 7, 7), F::GetReceivedAchievementsInfo(t, 7, 7, 7), F::GetAchievementDetails(t, 7),
        F::GetAchievementsNewPrizeInfo(t), F::GetAchievementBonus(t, 7), F::GetAlbums(t), F::GetAlbumsById(t, {}, "x"),
        F::GetPinataData(t), F::GetPinataLobbyData(t), F::GetPinataDataPage(t), F::GetFinishPinata(t),
        F::CheckUnfinish(t), F::ResetPinata(t), F::RecoveryPinata(t), F::GetMainSparksData(t),
        F::GetTopWinerSparksHistoryData(t), F::GetMyHistoryData(t), F::GetSparksWinPopup(t),
        F::GetSparksRulesConfigurations(t),
        // Jackpot
        F::GetJackpotStatus(t), F::GetJackpotProgress(t), F::GetJackpotTour(t), F::GetTourRuffle(t),
        F::GetJackpotTotalCodes(t), F::GetJackpotWinners(t), F::MarkJackpotPrizeViewed(t, 7),
        F::GetJackpotCodesStatus(t, 7, 7), F::GetCollectableJackpotChances(t, 7, 7, 7, "x", "x"),
        F::GetCollectableJackpotAllChances(t, 7, "x"), F::GetCollectableJackpotProgress(t, 7, "x"),
        F::GetCollectableJackpotsHistory(t, "x"), F::GetCurrentActiveCollectableJackpot(t, "x"),
        // Marketplace
        F::GetRaffles(t), F::GetRafflesID(t, 8), F::GetProductID(t, 8), F::GetNearestMarketplaceItem(t),
        F::GetHistoryMarketplace(t), F::BuyMarketplaceProduct(t, PurchaseProductData{}),
        F::BuyMarketplaceDigitalProduct(t, PurchaseProductData{}), F::BuyRaffleTickets(t, 7, 8, 7),
        F::CheckTicketRequests(t, 9), F::CheckProductRequests(t, 9),
        // Battle
        F::ResetBattle(t, 8), F::GetEnablesBattleGame(t), F::PostCreateBattleBid(t, SearchBattleData{}),
        F::PostPreAcceptBattle("x", t), F::GetParamsGameForBattle("x", t), F::PostShareSmsBattle(8, "x", t),
        F::PostSearchBattleAgain(8, t), F::PostSearchBattleContinue(8, t), F::PutFuzzySearchBattle(8, t),
        F::PostConvertToSearch(8, t), F::PostDeclineBattle(8, t), F::PostAcceptBattle(8, t), F::PostGoToBattle(8, t),
        F::PostSendEmoji("x", t), F::DeleteBattleBid(8, t), F::GetCurrentBid(t), F::GetHistoryBattle(t),
        F::PostGiveUp(8, t), F::TryFinishBattle(8, t), F::BalanceOnBattle(t), F::GetTurboGameReplays(t, "x"),
        F::GetTurboGameReplay(t, "x"), F::GetTurboGameReplay(t, "x", "x"), F::GetTurboGameShortUrl(t, "x"),
        F::GetTurboGameUrl(t, "x"),
        // Game
        F::PlayGame(1.5, Json::Object(), play, t), F::PlayGame(1.5, 8, Json::Object(), play, t),
        F::RecoverGame(play, t), F::FinishGame(play, t), F::PlayGameTextMode(1.5, play, t),
        F::RecoverGameTextMode(play, t), F::FinishGameTextMode(play, t), F::ConfirmBonusBalance(t),
        F::ConfirmBonusBalance(play, t), F::CheckFinishLootBox(RequestKey::WithdrawalGame, t), F::LobbyWheel(play, t),
        F::LoadAllWheels(play, t), F::GetMysteryBoxID(1.5, Json::Object(), t),
        F::GetSuperMysteryBoxID(1.5, Json::Object(), t), F::DoGameRequest(RequestKey::WithdrawalGame, t)};
  }
};

TEST_F(Requests, AllFindTheirPathInTheMarketsThatHaveThem) {
  std::vector<Request> usual = All();
  RequestsSubDomains::UseMarket(Country::Nigeria);
  std::vector<Request> nigerian = All();

  int nowhereElse = 0;
  for (size_t i = 0; i < usual.size(); ++i) {
    const Request& request = usual[i]->subUrl.empty() ? nigerian[i] : usual[i];
    nowhereElse += usual[i]->subUrl.empty();
    EXPECT_TRUE(request->subUrl.starts_with("/api/")) << i << ": " << Line(request);
    EXPECT_EQ(request->subUrl.find('{'), std::string::npos) << Line(request);
    EXPECT_EQ(request->token.empty(), request->key == RequestKey::Authenticate) << Line(request);
  }
  EXPECT_EQ(nowhereElse, 2);
}

// A value that is written wrongly here costs somebody money.
TEST_F(Requests, ThatMoveMoneyOrDifferByMarketAreExact) {
  SearchBattleData search{GameName::Tulmac, 0.1, 20, ScoreStrategyType::WIN_SUM, PairType::SEARCH_OPPONENT};
  PurchaseProductData product{3, 2, 1, 9007199254740993};
  const std::pair<Request, const char*> everywhere[] = {
      {F::PlayGame(0.1f, {}, play, t), R"(POST /api/v2/brellow/play None {"bet":0.1})"},
      {F::PlayGame(1, Json::Object({{"buy", 1}}), play, t, {}, 0),
       R"(POST /api/v2/brellow/play None {"bet":1,"jackpotId":0,"input":{"buy":1}})"},
      {F::PlayGame(2.5f, 0LL, 3, play, t), R"(POST /api/v2/brellow/play None {"bet":2.5,"battleId":0,"input":3})"},
      {F::PlayGameTextMode(5, play, t), R"(POST /api/v2/brellow/play None {"bet":5})"},
      {F::GetMysteryBoxID(1, {}, t), R"(POST /api/v2/mysteryBox/play GetMysteryBox {"bet":1})"},
      {F::TransactionStart(10.25, t),
       R"(POST /api/v2/payments/purchase/transaction/start TransactionStart {"amount":10.25})"},
      {F::WithdrawBankTransactionStart(50, 9007199254740993, "BANK", t),
       R"(POST /api/v2/payments/withdraw/transactions/start WithdrawTransactionStart {"amount":50,"bankTransferRecipientId":9007199254740993,"creditCardId":0,"phone":null,"phoneProvider":null,"type":"BANK"})"},
      {F::RemoveWithdrawTransaction(31, t),
       "DELETE /api/v2/payments/withdraw/transactions/31 RemoveWithdrawTransaction"},
      {F::PostPiggyBankWithdraw(t), "POST /api/v2/piggy-bank/withdraw PiggyBankWithdrawPost"},
      {F::BuyMarketplaceProduct(t, product),
       R"(POST /api/v2/products/9007199254740993/purchase GetProductID {"pickUpPointId":3,"amount":2,"ticketPurchaseRatesIndex":1})"},
      {F::BuyMarketplaceDigitalProduct(t, product),
       R"(POST /api/v2/products/9007199254740993/purchase GetProductID {"amount":2,"ticketPurchaseRatesIndex":1})"},
      {F::BuyRaffleTickets(t, 9007199254740993, 12, 0),
       R"(POST /api/v2/raffles/9007199254740993/tickets/purchase GetRaffleID {"countTickets":12,"ticketPurchaseRatesIndex":0})"},
      {F::CheckTicketRequests(t, 18446744073709551615ull),
       "GET /api/v2/raffles/18446744073709551615/request GetRaffleID"},
      {F::PostApplyPromo(t, "SUMMER"), R"(POST /api/v2/promocode/apply ApplyPromoCode "SUMMER")"},
      {F::ParticipateInCampaign(t, 12, "3"), "GET /api/v2/user-bonus-campaign/12/3/activate PromoCampaignParticipate"},
  };
  for (const auto& [request, line] : everywhere) EXPECT_EQ(Line(request), line);

  auto byMarket = [&] {
    return std::vector<std::string>{
        Line(F::Purchase("T1", t)),
        Line(F::DisplayTransaction("T1", t)),
        Line(F::GetPurchaseTransactionsList(t, 0)),
        Line(F::GetPurchaseTransactionConfig(t)),
        Line(F::TransactionStart(10, t, {}, 44)),
        Line(F::PostBonusCreate(6, t)),
        Line(F::PostBonusFinish(6, t)),
        Line(F::PostCreateBattleBid(t, search)),
        Line(F::ResetBattle(t, 42)),
        Line(F::TryFinishBattle(42, t)),
    };
  };
  EXPECT_EQ(
      byMarket(),
      (std::vector<std::string>{
          R"(GET /api/v2/payments/purchase Purchase {"transactionId":"T1"})",
          R"(POST /api/v2/payments/purchase/transaction/displayed DisplayTransaction {"transactionId":"T1"})",
          R"(POST /api/v2/payments/purchase/transactions PurchaseTransactionsList {"intervalFirstIndex":0})",
          "GET /api/v2/payments/purchase/configuration PurchaseTransactionsConfig",
          R"(POST  TransactionCoralPayStart {"amount":10,"bankCode":44})",
          "POST /api/v2/bonus-money/create/6 BonusesAccountsCreate",
          "POST /api/v2/bonus-money/6/cancel None",
          R"(POST /api/v2/bids CreateBidBattle {"gameType":"TULMAC","bet":0.1,"spins":20,"scoreStrategy":"WIN_SUM","pairType":"SEARCH_OPPONENT"})",
          "GET /api/v2/battles/reset_battle?battleId=42 ResetBattle",
          "POST /api/v2/battles/42/try-finish None",
      }));
  RequestsSubDomains::UseMarket(Country::Nigeria);
  EXPECT_EQ(
      byMarket(),
      (std::vector<std::string>{
          R"(GET /api/v2/payments/nig/purchase/paystack/transactions/ Purchase {"transactionId":"T1"})",
          R"(POST /api/v2/payments/nig/purchase/transactions/displayed DisplayTransaction {"transactionId":"T1"})",
          R"(POST /api/v2/payments/nig/purchase/transactions PurchaseTransactionsList {"intervalFirstIndex":0})",
          "GET /api/v2/payments/nig/purchase/paystack/configuration PurchaseTransactionsConfig",
          R"(POST /api/v2/payments/nig/purchase/coralpay/transactions/start TransactionCoralPayStart {"amount":10,"bankCode":44})",
          "POST /api/v2/bonus-money/create/6 BonusesAccountsCreate",
          "POST /api/v2/bonus-money/6/cancel None",
          R"(POST  CreateBidBattle {"gameType":"TULMAC","bet":0.1,"spins":20,"scoreStrategy":"WIN_SUM","pairType":"SEARCH_OPPONENT"})",
          "GET  ResetBattle",
          "POST  None",
      }));
}

TEST_F(Requests, KeepWhatComesFromOutsideInItsPlace) {
  EXPECT_EQ(F::PostPreAcceptBattle("../../wallet?x=1", t)->subUrl, "/api/v2/bids/..%2F..%2Fwallet%3Fx%3D1/pre-accept");
  EXPECT_TRUE(F::PostPreAcceptBattle("A1", t)->ignoreErrorHandler);
  EXPECT_EQ(F::GetCollectableJackpotProgress(t, 4, "free spins")->subUrl,
            "/api/v3/self_jackpot/4/progress?gameType=free%20spins");
  EXPECT_EQ(F::PostSendEmoji("?type=FIRE", t)->subUrl, "/api/v2/emoji?type=FIRE");
  EXPECT_EQ(F::SubscribeToPushTopic("news/all", t)->subUrl, "/api/v2/notifications/push/channels/news%2Fall/subscribe");
}

struct Installation : Owner, IInstallation {
  std::string news = "updated_just_now";
  std::string News() const override { return news; }
  void ForgetNews() override { news.clear(); }
};

TEST_F(Requests, TellOfAnInstallationUntilAServerHeardIt) {
  Installation installation;
  ControllersManager::Instance().AddController(&installation);
  int answers = 0;
  auto count = [&](const ReqEvtArgs&) { ++answers; };

  Request first = F::AuthMessage(count, "");
  EXPECT_EQ(first->body["additionalData"].Text(), "{appInstalledOrUpdated:updated_just_now}");
  first->callback(ReqEvtArgs(RequestKey::Authenticate, 0));

  Request second = F::RefreshToken("A1", "R1", count, "FP");
  EXPECT_EQ(second->token, "R1");
  EXPECT_EQ(second->body["accessToken"].Text(), "A1");
  EXPECT_EQ(second->body["deviceInfo"].Entries().size(), 10u) << "eight facts, the fingerprint and the news";
  second->callback(ReqEvtArgs(RequestKey::RefreshAccessToken, 200, "{}"));

  EXPECT_FALSE(F::AuthMessage({}, "")->body.Has("additionalData"));
  EXPECT_EQ(answers, 2);
}

TEST(Answers, AreAlwaysAnObjectToReadFrom) {
  std::string log;
  int listener = ListenToLog([&](const LogLine& line) { log += line.text + "\n"; });
  for (const char* quiet : {"", "[]", "{}", R"({"a":1})"}) ReqEvtArgs(RequestKey::GetProfile, 200, quiet);
  EXPECT_EQ(log, "");
  for (const char* faulty : {"[1]", "<html>", R"({"accessToken":"SECRET", "refreshTok)"}) {
    ReqEvtArgs answer(RequestKey::GetProfile, 200, faulty);
    EXPECT_TRUE(answer.parsedContent.IsObject());
    EXPECT_EQ(answer.content, faulty);
  }
  StopListeningToLog(listener);
  EXPECT_EQ(std::ranges::count(log, '\n'), 5) << log;
  EXPECT_EQ(log.find("SECRET"), std::string::npos) << log;
  EXPECT_EQ(ReqEvtArgs(RequestKey::GetProfile, 403, "{}").ToString(),
            "key:GetProfile | statusCode: Forbidden | content: {}");
}

// As the game itself has it, and one that is nobody's.
const GameModule::Known brellow({.game = GameName::Brellow, .serverId = "brellow"});
const GameModule::Known vantorin({.game = GameName::Vantorin,
                                  .serverId = "vantorin_x",
                                  .urlPrefix = "/vantorinX/",
                                  .lobbyRequest = RequestKey::GetNearestRaffle,
                                  .page = PageId::RotationsTip});

TEST(GamePaths, FollowFromTheModuleOfAGame) {
  GameModule::RegisterAll();
  size_t games = GameModule::Registered().size();
  GameModule::RegisterAll();
  EXPECT_EQ(GameModule::Registered().size(), games) << "a restart registers nothing again";

  EXPECT_EQ(SeverActionPageMapping::GetPageData("BRELLOW").pageId, PageId::Brellow);
  EXPECT_EQ(GameNameMapping::GetRequestKey(GameName::Brellow), RequestKey::Brellow);
  EXPECT_EQ(RequestsSubDomains::GetSubDomain(RequestKey::Brellow), "/api/v2/lobby/brellow");
  EXPECT_EQ(PageNameMapping::GetPageId("vantorin_x"), PageId::RotationsTip);
  EXPECT_EQ(RequestsSubDomains::GetSubDomain(RequestKey::GetNearestRaffle), "/api/v2/lobby/vantorin_x");
  EXPECT_EQ(GameRequestsSubDomains::GetGameUrls(GameName::Vantorin)->finishRequestUrl, "/api/v2/vantorinX/finish");
}

TEST(GamePaths, ComeFromTheGames) {
  GameRequestsSubDomains::RegisterGame(GameName::Ostravin, "ostravin_old", "/old/");
  GameRequestsSubDomains::RegisterGame(GameName::Ostravin, "ostravin", "/ostravin/");
  EXPECT_EQ(GameRequestsSubDomains::GetGameUrls(GameName::Ostravin)->playRequestUrl, "/api/v2/ostravin/play");
  EXPECT_EQ(GameRequestsSubDomains::GetGameUrlsTextMode(GameName::Ostravin)->finishRequestUrl,
            "/api/v2/ostravin/finishTextGame");
  EXPECT_EQ(GameRequestsSubDomains::GetGameServerId(GameName::Ostravin), "ostravin");
  EXPECT_EQ(GameRequestsSubDomains::GetGameUrls(GameName::MysteryBox)->lobbyDataUrl, "/api/v2/lobby/tovarrinBox");
  EXPECT_EQ(GameRequestsSubDomains::GetGameUrls(static_cast<GameName>(-7)), nullptr);
  EXPECT_EQ(GameRequestsSubDomains::GetGameServerId(GameName::SecretWheel), "undefined_game_id");

  RequestsSubDomains::RegisterSubdomain(RequestKey::Ostravin, "/lobby/ostravin");
  EXPECT_EQ(F::DoGameRequest(RequestKey::Ostravin, "T")->subUrl, "/api/v2/lobby/ostravin");
}

}  // namespace
}  // namespace api
