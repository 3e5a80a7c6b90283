#include "features/vip/club/VipTableSubPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/ui/UIExtensions.h"

namespace features::vip {
namespace {
const Component::Known<InfoCloudTableVipClub> cloud;
const Component::Known<InfoCloudButton> button;
const Component::Known<ItsMeVipContainer> mine;
const Component::Known<VipTableSubPage> known;
}  // namespace

void InfoCloudTableVipClub::OnCreate() { SetActive(group, false); }

void InfoCloudTableVipClub::ShowInfoCloud(const std::string& term, Vec2 place) {
  text->SetTerm(term);
  Host()->SetWorldPosition(place);
  fade.Kill();
  SetActive(group, true);
  fade = FadeTo(group, 0, timeFade).SetDelay(timeShow).OnComplete([this] { SetActive(group, false); });
}

void InfoCloudButton::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &InfoCloudButton::OnClick); }

void InfoCloudButton::OnClick() {
  auto* page = GetInParents<VipTableSubPage>();
  if (auto* cloud = page ? page->GetBelow<InfoCloudTableVipClub>() : nullptr)
    cloud->ShowInfoCloud(term, Host()->WorldCenter());
}

void VipTableSubPage::Activate(const Param& param) {
  DefaultSubPageWithTab::Activate(param);
  VipStatus status = NeedController<VipManager>()->GetVipStatus();
  for (auto* column : GetAllBelow<ItsMeVipContainer>(Inactive::Include)) column->SetActiveByStatus(status);
  Analytic::Send({"mq_vip_Club_Open_Page", {{{"SubPageId", NameOf(subPage)}}}});
  RaiseOnLoadDataTab(this);
}

}  // namespace features::vip
