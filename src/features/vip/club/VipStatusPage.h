#pragma once
#include <vector>

#include "features/vip/club/VipClubRulesSubPage.h"
#include "shell/buttons/BackButtons.h"
#include "shell/pages/DistributorHaveVariantPage.h"
#include "shell/tabs/Tabs.h"

namespace features::vip {

SubPageId NamedIn(const Param& param);  // a tab by its name, as "VIP_BENEFITS", or by its number; None: no tab

// The VIP club: a design of its page with three tabs, and the rules behind a button. It opens at the tab that the
// parameter names.
class VipStatusPage : public VariantPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  SubPageId WantedTab(const Param& param) const;
  DefaultTabSubPage* Tab(SubPageId id) const;
  void OnBonusData(const VipStatusPopupProgressData& data);
  void ShowRulesButton();
  void OnSubPageChanged(ISubPage* subPage) { ShowTab(subPage->SubPage()); }
  void ShowTab(SubPageId id);

  std::vector<Ref<DefaultTabSubPage>> tabs = field("tabs");
  Ref<SubPageNavigationButtonWithParam> rulesButton = field("rulesButton");
  Ref<VipClubRulesSubPage> rules = field("rules");
  Ref<VipManager> vip;
  SubPageId shownSubPage{};
};

}  // namespace features::vip
