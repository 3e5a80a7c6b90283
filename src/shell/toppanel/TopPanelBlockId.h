#pragma once
#include "engine/base/Enum.h"

namespace shell {

NAMED_ENUM(TopPanelBlockId, Empty = -1, DemoPanel = 0, BalancePanel = 1, MenuButton = 2, BackButton = 3,
           GameScreenButton = 4, JackpotBackButton = 5, GameBackButton = 6, WheelOfFortunePopup = 7,
           SuperWheelPopup = 100, PiggyBank = 110, VipStatus = 120, FeatureWidget = 130, BackToLobbyButton = 140,
           BackToPopupButton = 150)

// A part of the top panel says which block it is; buttons on the same object act by it.
class ITopPanelPart {
 public:
  virtual ~ITopPanelPart() = default;
  virtual TopPanelBlockId BlockId() const = 0;
};

}  // namespace shell
