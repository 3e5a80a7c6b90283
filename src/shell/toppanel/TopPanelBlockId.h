#pragma once
#include "engine/base/Enum.h"

namespace shell {

NAMED_ENUM(TopPanelBlockType, NavigationButtons = 0, CommonPart = 1, Widgets = 2)
NAMED_ENUM(TopPanelBlockId, Empty = -1, DemoPanel = 0, BalancePanel = 1, MenuButton = 2, BackButton = 3,
           GameScreenButton = 4, JackpotBackButton = 5, GameBackButton = 6, WheelOfFortunePopup = 7,
           SuperWheelPopup = 100, PiggyBank = 110, VipStatus = 120, FeatureWidget = 130, BackToLobbyButton = 140,
           BackToPopupButton = 150)

// A part of the top panel. Of each type, those with the wanted id show; buttons on the same object act by the id.
class ITopPanelPart {
 public:
  virtual ~ITopPanelPart() = default;
  virtual TopPanelBlockType Type() const = 0;
  virtual TopPanelBlockId Id() const = 0;
  virtual bool IsActive() const = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  virtual void SetButtonInteractable(bool interactable) = 0;
};

}  // namespace shell
