#pragma once
#include "core/Names.h"

namespace core {

// The sub-pages, of which a page shows one at a time.
MEMBERS_OF(SubPageId, None = 0, Rules = 1, Game = 2, Withdraw1 = 3, Withdraw2 = 4, WithdrawCard = 5, WithdrawCash = 6,
           WithdrawPhone = 7, JackPotTickets = 8, JackPotActive = 9, JackPotGiveAwayNotStarted = 10,
           JackPotGiveAwayStarted = 11, JackPotFinished = 12, JackPotActiveRules = 13, JackPotNotGiveAwayRules = 14,
           JackPotGiveAwayRules = 15, Purchase1 = 16, Purchase2 = 17, LoginUsingPhone = 100, LoginConfirmSMSCode = 150,
           LoginAgreementConfirm = 200, LoginUsingEmail = 250, LoginPublicAgreement = 300, LoginResetPassword = 350,
           LoginResetPasswordConfirm = 400, EnterEmailToAttach = 450, ConfirmEmailAttach = 500,
           AccountUnblockingCode = 550, ReferralInfo = 600, ReferralRules = 650, ReferralStatistic = 700,
           VipBenefits = 750, VipGetStatusInfo = 760, WithdrawBankAccounts = 800, BonusesList = 850,
           BonusesDetails = 851, BonusesHistory = 852, BonusesRules = 853, HolidayEventMain = 900,
           HolidayEventLetter = 910, HolidayEventFinal = 920, HolidayEventRules = 930, JackpotPrizePopup = 1000,
           WithdrawOplati = 1100, PurchaseAmountSelection = 1200, PurchaseMethodSelection = 1210,
           PurchaseBankTransfer = 1220, PurchaseBankSelection = 1230, MarketplaceAddressPopup = 1240,
           MarketplaceChoseMapPopup = 1250, FeatureRules = 1270, Feature = 1280, PromoPopUpCongratulation = 1290,
           AchievementDetails = 1300, MarketplaceLoadingPurchase = 1301, AchievementsList = 1310,
           AchievementsRules = 1320, BattleMain = 1330, BattleInvite = 1340, BattleLookingOpponent = 1350,
           BattlePrePair = 1360, BattlePair = 1370, BattlesRules = 1380, BattlesHistory = 1390, VipProgressInfo = 1400,
           InboxMassage = 1401, InboxMain = 1402, Albums = 1410, FeatureVariant = 1490, FeatureRulesVariant = 1491,
           SparksMainPage = 1510, SparksPinata = 1520, SparksHistory = 1530, PayInErip = 5000, PayInOplati = 5010,
           PayInCard = 5020, PayInBankInfo = 5030, PayInMethodSelection = 5040, PresetDeposits = 5050,
           PayOutMethodSelection = 6000, PayOutAmountSelection = 6010, PayOutEripBanks = 6020,
           PayOutEripBankDetails = 6030, PayOutPhone = 6040, PayOutCard = 6050, PayOutOplati = 6060)

}  // namespace core
