#pragma once
#include "engine/base/Enum.h"

namespace core {

// The popups that are shown by number.
NAMED_ENUM(PopupData, Standart = 0, Support = 1, NotificationInApp = 2, WheelOfFortune = 3, RemoveProfile = 4,
           NotificationNews = 5, NoInternetConnection = 6, SuperFortuneWheel = 100, SuperWheel = 150, SuperWheels = 200,
           Tutorial = 300, Bonuses = 340, BonusesVertical = 341, BonusesOldStyle = 350, NotificationInAppImage = 400,
           Universal = 1000, ErrorConnect = 1001, PersonalDataUpdate = 1010, RecoveryPopup = 1020,
           UniversalPurple = 1050, PopupNotEnoughMoney = 1051, NotificationQuizImage = 1060, QuizFinish = 1061,
           LeftAlign = 1100, UseFullAnimations = 1150, BonusCardDetails = 1200, OrientationSwitcher = 1300,
           ShareRequest = 1400, MetaMoneyPopup = 1500, AddMetaMoneyPopup = 1600, UpsalePopup = 1700,
           SuperVipSupportInfo = 1750, MysteryBox = 1800, SuperMysteryBox = 1900, EndTrialBets = 2000,
           IconChange = 2010, CollectableJackpot = 2020, ChangeThemeWebGL = 2030, VolatilityChoose = 2040,
           BattlePopup = 2041, PinataPopup = 2045, PopupBattleFinishLose = 2051, PopupBattleFinishWin = 2061,
           PopupBattleSmsSent = 2062, BattlesMultipleActiveSession = 2063, ZandorinChoose = 2065, ExitGame = 2070,
           PrizePopup = 2073, AchievementBonus = 2100, AchievementRulesPrize = 2110, PayOutCheckFound = 2148,
           PayInInnerPopup = 2200, SecretWheel = 2300, VoiceControlLoading = 2677, VoiceControlTutorial = 2678,
           PromoCampaignsRulesPopup = 3150, PromoCampaignGamesPopup = 3151, PayInNotificationPopup = 5210,
           PayOutMethodInfoPopup = 5220, PayOutNoItemsPopup = 5230, PayInLinkErrorPopup = 5240)

}  // namespace core
