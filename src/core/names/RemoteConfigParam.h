#pragma once
#include "core/Names.h"

namespace core {

// The values that the casino can change without a new build. Keys and defaults: RemoteConfigParamsMapping.
MEMBERS_OF(RemoteConfigParam, ZeroBalanceBonusEnabled = 0, ZeroBalanceMinimum = 1, ZeroBalanceTime = 2,
           LongPlayBonusEnabled = 3, MaxWinShow = 4, IconVariantPrefix = 5, PayInConfig = 6, CDN = 9,
           NavigationButtonMultipleLock = 10, OrganizationTiles = 11, MainThemePostfix = 12, AutoSpinsContinue = 13,
           AutoSpinsContinueDelay = 14, AutoSpinsContinueShowTooltip = 15, UserLogUrl = 16, TutorialEnabled = 17,
           Jackpot = 18, AchievementsEnabled = 22, FallbackCDN = 23, AppIconName = 24, AnalyticsConfig = 25,
           BackgroundAssetsLoading = 26, WebViewPayment = 27, ReferralAndPromo = 32, PersonalAgreements = 33,
           CollectableJackpotConfigs = 34, ReskinGamesConfig = 35, BigWinPushExceptedGames = 36,
           VideoInappControls = 37, IsFastSpinsSafeguardEnabled = 38, BattleConfig = 40, TurboGame = 41,
           ChangeSpinTimings = 42, HiddenPurchaseSystems = 43, HiddenWithdrawSystems = 44, PayOutConfig = 45,
           ShowBuyBonusButton = 46, TurboGameAbTest = 47, TovarrinSlotAvailableReskins = 48,
           TovarrinSlotDefaultVolatility = 49, TovarrinSlotAvailableVolatilities = 50, InboxConfig = 51,
           TurboGameTextModeAnimSpeedAbTest = 52, WebViewWindowURL = 55, PageVariantConfig = 56,
           LobbyNoVerticalList = 57, ParvessinVibrations = 58, ParvessinDimensions = 59, LobbyShownHiddenTiles = 60,
           PrizeValueConfig = 61, IsDunmarrowScatterDissolveImmediately = 62, BigWinConfig = 63,
           SetActiveCollections = 64, SetSharingCollections = 65, CardsEnabled = 66, SetSharingPredictions = 67,
           ZandorinDisabledIds = 68, ZandorinCardsEnterGamesEnabled = 69, AsyncMarketplace = 70,
           WithdrawDataLoadTimeout = 71, ParvessinIsHardModeDefault = 72, ParvessinForceGameMode = 73,
           ParvessinUseOptimization = 74, ParvessinUseChangeButtonStateFix = 75, SecretWheelEnable = 76,
           SensoryTriggers = 80, FavoriteTilesGroup = 90, LobbyFilterMode = 91, FavoritePanelFolderButtons = 92,
           PushTopics = 93, FavoritePanelTilesHideCount = 94, FavoritePanelAutoHide = 95, SupportChatUrl = 100,
           SupportChatUrlV2 = 101, SupportPingUrl = 102, InAppHolidaySkin = 105, Sparks = 111, JossamirPicABTest = 112,
           KorvathelWinLinesOrder = 113, AssetsCacheReset = 114, TravessinMystery = 115, LobbyDifference = 120,
           TravessinMovingAmounts = 121, VoiceControlConfig = 127)

}  // namespace core
