#pragma once
#include <map>

#include "shell/toppanel/TopPanelBlockId.h"

namespace shell {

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
