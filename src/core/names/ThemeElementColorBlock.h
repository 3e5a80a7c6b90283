#pragma once
#include "engine/base/Enum.h"

namespace core {

// Button colours that follow the theme.
NAMED_ENUM(ThemeElementColorBlock, ButtonAColor = 0, ButtonBColor = 1, ButtonHudAutoPlay = 2, ButtonLobbyRules = 3,
           ButtonCardLine = 4, ButtonFilled = 5, ButtonLeftMenu = 6, ButtonLeftPanel = 7, ButtonPLAY = 8,
           ButtonZarvelPLAY = 9, DepositEasy = 10, DepositNormal = 11, DepositHard = 12, DepositKeyPad = 13,
           DepositNext = 14, ButtonQuestion = 15, ChoosePayInMethod = 16, PresetDepositSmall = 17,
           PresetDepositMiddle = 18, PresetDepositBig = 19, BetButtonColor = 20, ButtonBtoA = 21, ButtonPopUpRules = 22,
           ButtonBonus = 23, ContestSexButtonM = 24, ContestSexButtonW = 25, MarketplaceSalesBuy = 26,
           MarketplaceSalesAdress = 27, PayOutCardItemDel = 33, FavoritesItem = 59, BonusBetButton = 85)

}  // namespace core
