#include "features/vip/club/VipStatusPage.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/SubPageId.h"
#include "shell/pages/PageParameter.h"

namespace features::vip {
namespace {
const Component::Known<VipStatusPage> known;
}

void VipStatusPage::OnStart() {
  vip = GetController<VipManager>();
  if (vip) {
    vip->VipStatusBonusDataReceived.Subscribe(this, &VipStatusPage::OnBonusData);
    vip->VipUpdated.Subscribe(this, &VipStatusPage::ShowRulesButton);
  }
  auto* navigator = GetController<IPageNavigator>();
  for (const auto& tab : tabs) tab->Init(navigator);
  if (navigator) navigator->SubPageChanged.Subscribe(this, &VipStatusPage::OnSubPageChanged);
}

void VipStatusPage::Activate(const Param& param) {
  if (disabledCanvas) disabledCanvas->SetEnabled(true);
  SubPageId tab = WantedTab(param);
  TryActivateSubPage(tab, {});
  ShowTab(tab);
}

SubPageId NamedIn(const Param& param) {
  if (auto* own = param.Find<SubPageId>()) return *own;
  PageParameter wish(param);
  auto named = wish.As<SubPageId>({{"VIP_PROGRESS_INFO", SubPageId::VipProgressInfo},
                                   {"VIP_GET_STATUS_INFO", SubPageId::VipGetStatusInfo},
                                   {"VIP_BENEFITS", SubPageId::VipBenefits}});
  return named.value_or(ParseEnum<SubPageId>(wish.type).value_or(SubPageId::None));
}

SubPageId VipStatusPage::WantedTab(const Param& param) const {
  SubPageId wanted = NamedIn(param);
  if (Tab(wanted)) return wanted;
  return IsDemo() ? SubPageId::VipBenefits : SubPageId::VipProgressInfo;  // the casino keeps no progress for a guest
}

DefaultTabSubPage* VipStatusPage::Tab(SubPageId id) const {
  for (const auto& tab : tabs)
    if (tab && tab->SubPageId() == id) return tab;
  return nullptr;
}

void VipStatusPage::ShowTab(SubPageId id) {
  shownSubPage = id;
  ShowRulesButton();
  for (const auto& tab : tabs) tab->Host()->Parent()->SetActive(Tab(id));  // the rules take their place
  if (!Tab(id)) return;
  for (const auto& tab : tabs) tab->SetSelected(tab->SubPageId() == id);
  if (rules) rules->SetBackPage(id);
}

// The rules explain the player's own status, which may become known only after the page has opened.
void VipStatusPage::ShowRulesButton() {
  if (!rulesButton) return;
  VipStatus status = vip ? vip->GetVipStatus() : VipStatus::None;
  rulesButton->SetActiveButton(shownSubPage == SubPageId::VipGetStatusInfo ||
                               (shownSubPage == SubPageId::VipProgressInfo && status > VipStatus::BRONZE));
  rulesButton->SetParam(VipClubRuledParamData{status, shownSubPage});
}

void VipStatusPage::OnBonusData(const VipStatusPopupProgressData& data) {
  if (rules) rules->SetData(data);
}

}  // namespace features::vip
