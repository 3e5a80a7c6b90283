#include "features/vip/club/VipStatusPage.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "shell/pages/PageParameter.h"

namespace features::vip {
namespace {
const Component::Known<VipStatusPage> known("VipStatusPage");
}

void VipStatusPage::OnStart() {
  vip = GetController<VipManager>();
  if (vip) vip->OnGetVipStatusBonusData.Subscribe(this, &VipStatusPage::OnBonusData);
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

SubPageId VipStatusPage::WantedTab(const Param& param) const {
  PageParameter wish(param);
  auto named = wish.As<SubPageId>({{"VIP_PROGRESS_INFO", SubPageId::VipProgressInfo},
                                   {"VIP_GET_STATUS_INFO", SubPageId::VipGetStatusInfo},
                                   {"VIP_BENEFITS", SubPageId::VipBenefits}});
  SubPageId wanted = param.Or(named.value_or(ParseEnum<SubPageId>(wish.type).value_or(SubPageId::None)));
  if (Tab(wanted)) return wanted;
  return IsDemo() ? SubPageId::VipBenefits : SubPageId::VipProgressInfo;  // the casino keeps no progress for a guest
}

DefaultTabSubPage* VipStatusPage::Tab(SubPageId id) const {
  for (const auto& tab : tabs)
    if (tab && tab->SubPageId() == id) return tab;
  return nullptr;
}

void VipStatusPage::ShowTab(SubPageId id) {
  bool isTab = Tab(id) != nullptr;
  VipStatus status = vip ? vip->GetVipStatus() : VipStatus::None;
  bool explains = id == SubPageId::VipGetStatusInfo || (id == SubPageId::VipProgressInfo && status > VipStatus::BRONZE);
  if (rulesButton) {
    rulesButton->SetActiveButton(explains);
    rulesButton->SetParam(VipClubRuledParamData{status, id});
  }
  if (!isTab) return;
  for (const auto& tab : tabs) tab->SetSelected(tab->SubPageId() == id);
  if (rules) rules->SetBackPage(id);
}

void VipStatusPage::OnBonusData(const VipStatusPopupProgressData& data) {
  if (rules) rules->SetData(vip->GetVipStatus(), data);
}

}  // namespace features::vip
