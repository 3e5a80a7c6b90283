#pragma once
#include "engine/base/Enum.h"

namespace core {

// Pictures that follow the theme.
NAMED_ENUM(ThemeElementSprite, ButtonASprite = 0, HudRulesSprite = 1, HudAutoSprite = 2, HudWheelsB = 3, HudWheelsP = 4,
           HudWheelsRules = 5, AoNReject = 6, VipGetButton = 7, TutorBetImg = 8, HudSettingSprite = 9,
           EskavelRulesArrow = 10, vHudRulesSprite = 11, vHudAutoSprite = 12, vHudSettingSprite = 13,
           vPopUpSwitcherButtonH = 14, vPopUpSwitcherButtonV = 15, IlvarinRulesArrow = 16,
           ItemErrorDownloadMarketPlace = 17, PageErrorDownloadMarketPlace = 18, LobbyErrorDownloadMarketPlace = 19,
           ButtonCancel = 20, ToggleChooseReason = 21, ContestsProfile = 22, ContestsBagetTop = 23,
           ContestsBagetSecond = 24, WistrelBuyPopupInfo = 25, OrvennaWinPanel = 26, HudAutoStopBackground = 27,
           BattlesTopPanel = 28, BattlesCarouselBorder = 29, BattlesPricePanel = 30, BattlesLetterSend = 31,
           TextModeReplayIconWelcome = 32, MarketplaceBeginnersSticker = 33, VipClubBronzeProgTop = 51,
           VipClubSilverProgTop = 52, VipClubGoldProgTop = 53, VipClubDiamondProgTop = 54, VipClubTableBronzeTop = 55,
           VipClubTableSilverTop = 56, VipClubTableGoldTop = 57, VipClubTableDiamondTop = 58, VIipClubCardsBronze = 59,
           VIipClubCardsSilver = 60, VIipClubCardsGold = 61, VIipClubCardsDiamond = 62, HudWheelsSecret = 63,
           SparksRulesWidgets = 80, SparkTopWinersMyBackground = 81, SparkTopWinersBackground = 82)

}  // namespace core
