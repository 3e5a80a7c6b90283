#pragma once
#include <map>

#include "shell/pages/DefaultSubPage.h"
#include "shell/toppanel/TopPanelPageConfig.h"

namespace shell {

// A sub-page whose arrow leads back to where he came from, to "backPage" if it names one, and not to the lobby.
class InnerSubPage : public DefaultSubPage, public ITopPanelOverridable {
 public:
  std::map<TopPanelBlockType, TopPanelBlockId> OverrideSetBlocks() const override {
    return {{TopPanelBlockType::NavigationButtons, TopPanelBlockId::BackButton}};
  }
  TopPanelCommonPartState OverrideCommonPartState() const override { return TopPanelCommonPartState::WithoutOverride; }
};

}  // namespace shell
