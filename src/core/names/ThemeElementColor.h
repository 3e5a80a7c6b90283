#pragma once
#include "engine/base/Enum.h"

namespace core {

// Colours that follow the theme; most names spell the day colour and the night colour.
NAMED_ENUM(ThemeElementColor, ButtonAFontColor = 0, ButtonBFontColor = 1, ParticlesColor = 2, PrimaryColorN01 = 3,
           PrimaryColorN02 = 4, CameraBgColor = 5, PopUpBgColor = 6, TextHead = 7, TextGrey_495057toF1F1F1 = 8,
           TextGrey_F1F1F1to3B2D54 = 9, TextGrey_495057toCED4DA = 10, TextGrey_152536toF1F1F1 = 11,
           TextGrey_F7F7F7to3B2D54 = 12, TextGrey_CED4DAto495057 = 13, HUD_FFFFFFto522D90 = 14, HUD_FFFFFFto1B112B = 15,
           TextPopUp5C48B2toFFFFFF = 16, Zarvel5C48B2to8496EE = 17, ZarvelEEEEEEto3B2D54 = 18, Bet_F1F1F1to1B112B = 19,
           Rules_DCDCDCto3B2D54 = 20, Lobby902FF2toF1F1F1 = 21, Vip495057to332150 = 22, Piggy902FF2to8496EE = 23,
           ToggleCED4DAto495057 = 24, HUD_FFFFFFto231833 = 25, HUD_FF0090to902FF2 = 26, QuizItemF1F1F1toA8889E8 = 27,
           QuizBgFFFFFFto332150 = 28, Piggy902FF2toCCE3FF = 29, TopBarProgFFFFFFto495057 = 30,
           ProgressF4EAFEto522D90 = 31, MpStatus97C0FFto9489FE = 32, MpStatusA496FAto8D5CF5 = 33,
           MpItemF8F8F8to251739 = 34, MpTimerBg_F1F1F1to3B2D54 = 35, MpLose_CED4DAto3B2D54 = 36,
           Mp8496EEto8496EEto9146DC = 37, MpWin9146DCtoF1F1F1 = 38, MpItemFFFFFFto251739 = 39,
           MpItemFFFFFFto3B2D54 = 40, MpBetBgF8F8F8to1B112B = 41, MpRaffleF1F1F1to251739 = 42,
           MpErrorBgFFFFFFto473761 = 43, UpSaleF1F1F1to5C48B2 = 44, ContestsC0CBFFto928FFF = 45,
           ContestsE0E5FFto332150 = 46, ContestsAvatarBg = 47, ContestFFFFFFto5C48B2 = 48, DBDCDDTo6358A8 = 49,
           Text_2D2D2D2toFFFFFF = 50, AutoGameHUDSelectFF0090to332150 = 55, AutoGameHUDDeSelectF1F1F1to902FF2 = 56,
           Orvenna5C48B2to9B77E7alpha20 = 57, MarketplaceSalesLobbyTimer = 58, MarketplaceSalesProgressBar = 59,
           MarketplaceSalesExtendBtn = 60, MarketplaceSalesSmallBg = 61, MarketplaceSalesBigBg = 62,
           MarketplaceSalesBigBgPurchased = 63, MarketplaceSalesOpenAppBtn = 64, MarketplaceSalesTextALreadyBought = 65,
           MarketplaceSalesIndicateColor = 66, MenuFonColor_F7F7F7to332150 = 67, Achievement303030toF1F1F1 = 68,
           AchievementFFFFFFto5C48B2 = 69, Achievement495057toFFFFFF = 70, Achievement80858AtoCED4DA = 71,
           Achievement80858AtoF1F1F1 = 72, MarketplaceSalesF7F7F7to8496EE = 73, PersonalDataA4A7ABto9289A1 = 74,
           TurboGameE0E0E0to3B2D54 = 75, TurboGame152536toFFFFFF = 76, TurboGame3B2D54toF1F1F1 = 77,
           SecretWheel012D34toE84B1B = 80, Battles_231833toFFFFFF = 90, Battles_CED4DAto231833 = 91,
           Battles_F1F1F1to332150 = 92, Battles_F1F1F1to495057 = 93, VipClub_F1F1F1to8496EE = 94,
           VipClub_AD89FBto8454CC = 95, VipClub_E8E0FFto522D90 = 96, VipClub_1F4E9DtoD5F1FB = 97,
           VipClub_A496FAto522D90 = 98, EEEEEFto493D61 = 103, D5DADFto5F5473 = 111, PayIn9DA0A4to968FA3 = 112,
           PayOut495057toBAB6C2 = 135, PayOut495057to968FA3 = 137, PayOut495057to847B93 = 139,
           Favorites_FCFCFCto473761 = 162, Favorites_9DA0A4toA8A3B2 = 173, Favorites_F7F7F7to231833 = 182,
           InBoxF1F1F1to3a2861 = 199, InBox902FF2toFFFFFF = 202, InBoxCFD1D2toF1F1F1 = 203,
           Favorites_FFFFFFto231833E5 = 204, NumericPadErrorRed = 205, Favorites_585F65toCED4DA = 239,
           InBoxF1F1F1toCED4DA = 304, InBoxF1F1F1to61567A = 305, Favorites_FFFFFFtoF1F1F1 = 608,
           VoiceControlSideShadow = 609, BonusE1C4FFto522D90 = 643, Sparks_FFFFFFto6358A8 = 705,
           Sparks_F8F8F8to3B2D54 = 706)

}  // namespace core
