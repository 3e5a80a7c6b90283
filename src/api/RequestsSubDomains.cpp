#include "api/RequestsSubDomains.h"

#include "core/Game.h"
#include "core/InfoMQContainer.h"
#include "core/names/RequestKey.h"
#include "engine/base/Log.h"

namespace api {
namespace {

using Path = std::pair<RequestKey, const char*>;

// Valid in every market.
constexpr Path common[] = {
    {RequestKey::InsertEvent, "/api/clientEvents/v1/insert"},
    {RequestKey::InsertEvents, "/api/clientEvents/v1/insertAll"},
    {RequestKey::GetAchievementsInfo, "/api/v1/achievements"},
    {RequestKey::GetAchievementDetails, "/api/v1/achievements"},
    {RequestKey::GetAchievementBonus, "/api/v1/achievements/getPrize"},
    {RequestKey::GetAchievementsNewPrizeInfo, "/api/v1/achievements/isNewBonusAvailable"},
    {RequestKey::PersonalAgreements, "/api/v2/agreements"},
    {RequestKey::UploadFile, "/api/v2/agreements/uploadFile"},
    {RequestKey::AttributionData, "/api/v2/attribution"},
    {RequestKey::Authenticate, "/api/v2/auth"},
    {RequestKey::RefreshAccessToken, "/api/v2/auth/refresh"},
    {RequestKey::BonusesRoot, "/api/v2/bonus-money"},
    {RequestKey::BonusesAccountsFinish, "/api/v2/bonus-money/"},
    {RequestKey::BonusesAccountsCreate, "/api/v2/bonus-money/create/"},
    {RequestKey::BonusesRules, "/api/v2/bonus-money/rules"},
    {RequestKey::ClientConfigurationRateUs, "/api/v2/client-configuration/app-store"},
    {RequestKey::PutCustomClientConfiguration, "/api/v2/client-configuration/custom"},
    {RequestKey::CustomClientConfigurationSegmented, "/api/v2/client-configuration/segmented"},
    {RequestKey::ClientConfiguration, "/api/v2/clientConfiguration"},
    {RequestKey::Contests, "/api/v2/contest"},
    {RequestKey::LeaderboardFullInfo, "/api/v2/leaderboards/full"},
    {RequestKey::LeaderboardShortInfo, "/api/v2/leaderboards/short"},
    {RequestKey::ShortLobbyInfo, "/api/v2/lobby"},
    {RequestKey::LobbyContest, "/api/v2/lobby/contest"},
    {RequestKey::GetDifferenceLobbyLocked, "/api/v2/lobby/difference"},
    {RequestKey::AppPreloader, "/api/v2/lobby/preloader"},
    {RequestKey::LobbyRandomConfig, "/api/v2/lobby/random/config"},
    {RequestKey::LobbyRandomSelect, "/api/v2/lobby/random/select"},
    {RequestKey::SuperWheel, "/api/v2/lobby/super_wheel"},
    {RequestKey::LobbyTiles, "/api/v2/lobby/tiles"},
    {RequestKey::LobbyTilesPromo, "/api/v2/lobby/tiles/promo"},
    {RequestKey::WheelOfFortune, "/api/v2/lobby/wheel_of_fortune"},
    {RequestKey::WheelsPopupCount, "/api/v2/lobby/wheels/count"},
    {RequestKey::WithdrawalGame, "/api/v2/lobby/withdrawal_game"},
    {RequestKey::ConfirmSMSCode, "/api/v2/login"},
    {RequestKey::LoginEmail, "/api/v2/login/byEmail"},
    {RequestKey::LoginByEmail, "/api/v2/login/byEmail"},
    {RequestKey::LoginPhone, "/api/v2/login/byPhone"},
    {RequestKey::LoginByPhone, "/api/v2/login/byPhone"},
    {RequestKey::RequestCode, "/api/v2/login/sendCode"},
    {RequestKey::GetRaffles, "/api/v2/marketplace"},
    {RequestKey::GetNearestMarketplaceItem, "/api/v2/marketplace/nearestItems"},
    {RequestKey::CheckUnfinishedMysteryBox, "/api/v2/mysteryBox/checkUnfinishedPlay"},
    {RequestKey::GetMysteryBox, "/api/v2/mysteryBox/play"},
    {RequestKey::GetNews, "/api/v2/news"},
    {RequestKey::ReadNews, "/api/v2/news/confirm"},
    {RequestKey::GetInApps, "/api/v2/notifications/inapp"},
    {RequestKey::ReadInApp, "/api/v2/notifications/inapp/confirm"},
    {RequestKey::ReadAllInAppsByType, "/api/v2/notifications/inapp/confirmByType"},
    {RequestKey::GetInboxes, "/api/v2/notifications/inbox"},
    {RequestKey::GetInboxById, "/api/v2/notifications/inbox"},
    {RequestKey::GetInboxCount, "/api/v2/notifications/inbox/count"},
    {RequestKey::RemoveInboxesById, "/api/v2/notifications/inbox/delete"},
    {RequestKey::MarkAsReadInboxes, "/api/v2/notifications/inbox/open"},
    {RequestKey::SubscribeToPushTopic, "/api/v2/notifications/push/channels/{0}/subscribe"},
    {RequestKey::UnsubscribeFromPushTopic, "/api/v2/notifications/push/channels/{0}/unsubscribe"},
    {RequestKey::UpdatePushToken, "/api/v2/notifications/push/token"},
    {RequestKey::GetNotifications, "/api/v2/notifications/unread"},
    {RequestKey::ChangePassword, "/api/v2/password/change"},
    {RequestKey::ConfirmResetPasswordCode, "/api/v2/password/confirm"},
    {RequestKey::ResetPasswordByEmail, "/api/v2/password/resetToEmail"},
    {RequestKey::ResetPasswordByPhone, "/api/v2/password/resetToPhone"},
    {RequestKey::CardsList, "/api/v2/payments/cards"},
    {RequestKey::TransactionStart, "/api/v2/payments/purchase/transaction/start"},
    {RequestKey::OplatiList, "/api/v2/payments/wallets?providerName=OPLATI"},
    {RequestKey::WithdrawTransactionsList, "/api/v2/payments/withdraw/transactions"},
    {RequestKey::RemoveWithdrawTransaction, "/api/v2/payments/withdraw/transactions/"},
    {RequestKey::WithdrawTransactionConfig, "/api/v2/payments/withdraw/transactions/configuration"},
    {RequestKey::WithdrawTransactionStart, "/api/v2/payments/withdraw/transactions/start"},
    {RequestKey::PiggyBankBalanceInfoGet, "/api/v2/piggy-bank/balance-info"},
    {RequestKey::PiggyBankWithdrawPost, "/api/v2/piggy-bank/withdraw"},
    {RequestKey::CheckUnFinishPinata, "/api/v2/pinata/checkUnfinishedPlay"},
    {RequestKey::FinishPinata, "/api/v2/pinata/finish"},
    {RequestKey::OpenPinata, "/api/v2/pinata/open"},
    {RequestKey::RecoveryPinata, "/api/v2/pinata/recover"},
    {RequestKey::ResetPinata, "/api/v2/pinata/reset"},
    {RequestKey::GetPinataPageData, "/api/v2/pinata/status"},
    {RequestKey::GetProductID, "/api/v2/products"},
    {RequestKey::GetHistoryProductMarketplace, "/api/v2/products/history"},
    {RequestKey::GetProfile, "/api/v2/profile"},
    {RequestKey::GetBonusBalance, "/api/v2/profile/bonusBalance"},
    {RequestKey::DeactivateAccount, "/api/v2/profile/deactivate"},
    {RequestKey::RequestEmailCode, "/api/v2/profile/emailCode"},
    {RequestKey::EmailSubscription, "/api/v2/profile/emailSubscription"},
    {RequestKey::ReactivateAccount, "/api/v2/profile/reactivate"},
    {RequestKey::ReactivationCode, "/api/v2/profile/reactivate/send_code"},
    {RequestKey::ProfileSettings, "/api/v2/profile/settings"},
    {RequestKey::AvatarSettings, "/api/v2/profile/settings/avatar"},
    {RequestKey::SmsSubscription, "/api/v2/profile/smsSubscription"},
    {RequestKey::UpdateEmail, "/api/v2/profile/updateEmail"},
    {RequestKey::HistoryPromoCode, "/api/v2/promocode"},
    {RequestKey::ApplyPromoCode, "/api/v2/promocode/apply"},
    {RequestKey::FinishPromoCode, "/api/v2/promocode/finish"},
    {RequestKey::RecoveryPromoCode, "/api/v2/promocode/recovery"},
    {RequestKey::CheckPromo, "/api/v2/promocode/validate"},
    {RequestKey::Quizzes, "/api/v2/quiz"},
    {RequestKey::GetQuiz, "/api/v2/quiz/first"},
    {RequestKey::GetRaffleID, "/api/v2/raffles"},
    {RequestKey::GetReferralCode, "/api/v2/referral"},
    {RequestKey::GenerateReferralCode, "/api/v2/referral/code"},
    {RequestKey::GetReferralStatistics, "/api/v2/referral/statistics"},
    {RequestKey::Register, "/api/v2/register"},
    {RequestKey::ConfirmChatBorEmail, "/api/v2/register/chatBotUser/email/confirm"},
    {RequestKey::RegisterChatBotEmail, "/api/v2/register/chatBotUser/email/register"},
    {RequestKey::ConfirmEmail, "/api/v2/register/email/confirm"},
    {RequestKey::RegisterEmail, "/api/v2/register/email/register"},
    {RequestKey::ConfirmPhone, "/api/v2/register/phone/confirm"},
    {RequestKey::RegisterPhone, "/api/v2/register/phone/register"},
    {RequestKey::GetTurboGameReplay, "/api/v2/replay/game?gameId={0}"},
    {RequestKey::GetTurboGameAnotherUserReplay, "/api/v2/replay/game?userId={0}&gameId={1}"},
    {RequestKey::GetTurboGameReplays, "/api/v2/replay/top?lastWinAmount=2147483647&lastGameTs={0}"},
    {RequestKey::GetTurboGameShortUrl, "/api/v2/replay/url?gameId={0}"},
    {RequestKey::ServerTime, "/api/v2/server-configuration/current-time"},
    {RequestKey::RegisterInstall, "/api/v2/session/register_install_data"},
    {RequestKey::GetAlbums, "/api/v2/slots/collections"},
    {RequestKey::GetAlbumsById, "/api/v2/slots/collections"},
    {RequestKey::SparkLobbyData, "/api/v2/spark/raffle/start-time"},
    {RequestKey::BonusNoMoney, "/api/v2/subscription/getBonusForOutOfCoins"},
    {RequestKey::GetSubscriptionPrivilegesAndRules, "/api/v2/subscription/privileges"},
    {RequestKey::ActivateTrialSubscription, "/api/v2/subscription/trial"},
    {RequestKey::LongPlayBonusData, "/api/v2/subscription_bonus/long_play/add"},
    {RequestKey::LongPlayBonusConfig, "/api/v2/subscription_bonus/long_play/config_param"},
    {RequestKey::CheckUnfinishedSuperMysteryBox, "/api/v2/superMysteryBox/checkUnfinishedPlay"},
    {RequestKey::GetSuperMysteryBox, "/api/v2/superMysteryBox/play"},
    {RequestKey::SupportStart, "/api/v2/support/start"},
    {RequestKey::Tutorial, "/api/v2/tutorial"},
    {RequestKey::Upsale, "/api/v2/upsell/check"},
    {RequestKey::GetTurboGameUrl, "/api/v2/url?gameId={0}"},
    {RequestKey::PromoCampaigns, "/api/v2/user-bonus-campaign"},
    {RequestKey::PromoCampaignsHistory, "/api/v2/user-bonus-campaign/history?offset={0}&limit={1}"},
    {RequestKey::PromoCampaignGameExist, "/api/v2/user-bonus-campaign/isGameExistInActiveCampaigns/{0}"},
    {RequestKey::IsNewCampaignsAvailable, "/api/v2/user-bonus-campaign/isNewCampaignsAvailable"},
    {RequestKey::PromoCampaignParticipate, "/api/v2/user-bonus-campaign/{0}/{1}/activate"},
    {RequestKey::PromoCampaignParticipateForce, "/api/v2/user-bonus-campaign/{0}/{1}/activateForce"},
    {RequestKey::ConfirmBonusBalance, "/api/v2/wheelOfFortune/confirmBonusBalance"},
    {RequestKey::JackpotCodesStatus, "/api/v3/jackpot/codes-status"},
    {RequestKey::JackpotCodesTotal, "/api/v3/jackpot/codes-total"},
    {RequestKey::JackpotProgress, "/api/v3/jackpot/progress"},
    {RequestKey::JackpotStatus, "/api/v3/jackpot/status"},
    {RequestKey::JackpotPrizeView, "/api/v3/jackpot/tour-prize-view"},
    {RequestKey::JackpotTourRaffle, "/api/v3/jackpot/tour-raffle"},
    {RequestKey::JackpotWinners, "/api/v3/jackpot/winners"},
    {RequestKey::GetCollectableJackpotProgress, "/api/v3/self_jackpot"},
    {RequestKey::GetCollectableJackpotsHistory, "/api/v3/self_jackpot"},
    {RequestKey::GetCurrentActiveCollectableJackpot, "/api/v3/self_jackpot"},
    {RequestKey::GetCollectableJackpotChances, "/api/v3/self_jackpot/chances"},
    {RequestKey::GetCollectableJackpotAllChances, "/api/v3/self_jackpot/chances"},
};

constexpr Path nigeria[] = {
    {RequestKey::PurchaseGetBanksList, "/api/v2/payments/nig/purchase/coralpay/bank_codes"},
    {RequestKey::TransactionCoralPayStart, "/api/v2/payments/nig/purchase/coralpay/transactions/start"},
    {RequestKey::Purchase, "/api/v2/payments/nig/purchase/paystack/transactions/"},
    {RequestKey::PurchaseTransactionsConfig, "/api/v2/payments/nig/purchase/paystack/configuration"},
    {RequestKey::DisplayTransaction, "/api/v2/payments/nig/purchase/transactions/displayed"},
    {RequestKey::PurchaseTransactionsList, "/api/v2/payments/nig/purchase/transactions"},
    {RequestKey::GetClosedTransactionsCount, "/api/v2/payments/purchase/transactions/count"},
    {RequestKey::GetRegistrationDate, "/api/v2/profile/registrationDate"},
};

constexpr Path otherMarkets[] = {
    {RequestKey::TryFinishBattle, "/api/v2/battles"},
    {RequestKey::GetHistoryBattle, "/api/v2/battles/finished"},
    {RequestKey::ResetBattle, "/api/v2/battles/reset_battle?battleId="},
    {RequestKey::SurrenderBattle, "/api/v2/battles/{0}/give-up"},
    {RequestKey::CreateBidBattle, "/api/v2/bids"},
    {RequestKey::CurrentBattleBid, "/api/v2/bids/current"},
    {RequestKey::EnablesBattleGame, "/api/v2/bids/games"},
    {RequestKey::ParamsGameBattle, "/api/v2/bids/params?game={0}"},
    {RequestKey::TestGoToBattle, "/api/v2/bids/test/{0}/confirm/true"},
    {RequestKey::DeleteBattleBid, "/api/v2/bids/{0}"},
    {RequestKey::AcceptBattle, "/api/v2/bids/{0}/accept"},
    {RequestKey::DeclineSearch, "/api/v2/bids/{0}/decline"},
    {RequestKey::FuzzyFindRandomBattle, "/api/v2/bids/{0}/fuzzy-search/continue"},
    {RequestKey::PreAcceptBattle, "/api/v2/bids/{0}/pre-accept"},
    {RequestKey::AgainSearch, "/api/v2/bids/{0}/search/again"},
    {RequestKey::FindRandomBattle, "/api/v2/bids/{0}/search/continue"},
    {RequestKey::ShareSmsBattle, "/api/v2/bids/{0}/share/sms/{1}"},
    {RequestKey::ConvertToSearchBattle, "/api/v2/bids/{0}/to-search"},
    {RequestKey::VipProgressPopup, "/api/v2/bonuses/progress"},
    {RequestKey::RemoteConfig, "/api/v2/config"},
    {RequestKey::GetHolidayEvent, "/api/v2/dreams/getMessage"},
    {RequestKey::GetHolidayEventRules, "/api/v2/dreams/getRule"},
    {RequestKey::GetHolidayEventText, "/api/v2/dreams/getText"},
    {RequestKey::SaveHolidayEvent, "/api/v2/dreams/saveMessage"},
    {RequestKey::EmojiSend, "/api/v2/emoji{0}"},
    {RequestKey::FavoriteStateChange, "/api/v2/lobby/{0}/favourite"},
    {RequestKey::PayOutDeleteCreditCard, "/api/v2/payments/cards/"},
    {RequestKey::PayOutCheckEripBankUser, "/api/v2/payments/erip/checkCustomerData"},
    {RequestKey::PayOutSendSms, "/api/v2/payments/ipay/sendVerificationCode"},
    {RequestKey::Purchase, "/api/v2/payments/purchase"},
    {RequestKey::PurchaseTransactionsConfig, "/api/v2/payments/purchase/configuration"},
    {RequestKey::DisplayTransaction, "/api/v2/payments/purchase/transaction/displayed"},
    {RequestKey::PurchaseTransactionsList, "/api/v2/payments/purchase/transactions"},
    {RequestKey::PurchaseGetBankLongLink, "/api/v2/payments/url/full"},
    {RequestKey::PurchaseSendEripLinkByPush, "/api/v2/payments/url/sendPush"},
    {RequestKey::PurchaseSendEripLinkBySms, "/api/v2/payments/url/sendSms"},
    {RequestKey::PurchaseGetBankShortLink, "/api/v2/payments/url/short"},
    {RequestKey::PayOutDeleteOplatiWallet, "/api/v2/payments/wallets/"},
    {RequestKey::SmallBalance, "/api/v2/profile/balance"},
    {RequestKey::GetSparksConfiguration, "/api/v2/spark/configuration"},
    {RequestKey::GetSparksMyHistory, "/api/v2/spark/raffle/history"},
    {RequestKey::GetSparksTopWinerHistory, "/api/v2/spark/raffle/latest/winners"},
    {RequestKey::GetSparksMainInfo, "/api/v2/spark/raffle/next"},
    {RequestKey::GetSparksWinPopup, "/api/v2/spark/raffle/summary"},
    {RequestKey::VipProgress, "/api/v2/subscription/monthly-activity"},
};

using Paths = std::unordered_map<RequestKey, std::string>;

struct Table {
  Paths market;

  Table() { Fill(InfoMQContainer::Instance().GetCurrentCountry()); }
  void Fill(Country country) {
    market = Paths(std::begin(common), std::end(common));
    if (country == Country::Nigeria)
      market.insert(std::begin(nigeria), std::end(nigeria));
    else
      market.insert(std::begin(otherMarkets), std::end(otherMarkets));
  }
  std::string* Find(RequestKey key) {
    auto found = market.find(key);
    return found == market.end() ? nullptr : &found->second;
  }
};

Table& Current() {
  static Table table;
  return table;
}

}  // namespace

bool RequestsSubDomains::Has(RequestKey key) { return Current().Find(key); }

std::string RequestsSubDomains::GetSubDomain(RequestKey key) {
  if (const std::string* path = Current().Find(key)) return *path;
  MQLogger::LogError("Key for sub domains not found:" + NameOf(key));
  return {};
}

void RequestsSubDomains::UseMarket(Country country) { Current().Fill(country); }

}  // namespace api
