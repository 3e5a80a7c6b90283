#pragma once
#include "engine/base/Enum.h"

namespace shell {

NAMED_ENUM(TopPanelBlockType, NavigationButtons = 0, CommonPart = 1, Widgets = 2)
NAMED_ENUM(TopPanelBlockId, Empty = -1, DemoPanel = 0, BalancePanel = 1, MenuButton = 2, BackButton = 3,
           GameScreenButton = 4, JackpotBackButton = 5, GameBackButton = 6, WheelOfFortunePopup = 7,
           SuperWheelPopup = 100, PiggyBank = 110, VipStatus = 120, FeatureWidget = 130, BackToLobbyButton = 140,
           BackToPopupButton = 150)
NAMED_ENUM(TopPanelCommonPartState, None = 0, AllElements = 1, RegisterButton = 2, LoginButton = 3, BalanceField = 4,
           WithoutOverride = 5)

// What the top panel shows with a page.
struct TopPanelPageConfig {
  TopPanelBlockId NavigationBlockId = TopPanelBlockId::BackButton;
  TopPanelBlockId WidgetBlockId = TopPanelBlockId::FeatureWidget;
  TopPanelCommonPartState CommonPartState = TopPanelCommonPartState::AllElements;
  bool IsBalanceUpdateBlocked = false;  // the page itself shows how the money changes
};

// A sub-page that decides for itself what the panel shows.
class ITopPanelOverridable {
 public:
  virtual ~ITopPanelOverridable() = default;
  virtual std::map<TopPanelBlockType, TopPanelBlockId> OverrideSetBlocks() const = 0;  // empty: the usual
  virtual TopPanelCommonPartState OverrideCommonPartState() const = 0;
};

}  // namespace shell
