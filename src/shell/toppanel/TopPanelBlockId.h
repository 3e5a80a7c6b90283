#pragma once
#include "engine/base/Enum.h"

namespace shell {

NAMED_ENUM(TopPanelBlockType, NavigationButtons = 0, CommonPart = 1, Widgets = 2)
NAMED_ENUM(TopPanelBlockId, Empty = -1, DemoPanel = 0, BalancePanel = 1, MenuButton = 2, BackButton = 3,
           GameScreenButton = 4, JackpotBackButton = 5, GameBackButton = 6, WheelOfFortunePopup = 7,
           SuperWheelPopup = 100, PiggyBank = 110, VipStatus = 120, FeatureWidget = 130, BackToLobbyButton = 140,
           BackToPopupButton = 150)

}  // namespace shell
