#include "features/vip/privileges/PayInPageVipBanner.h"

#include "core/ControllersManager.h"
#include "features/payments/deposit/PresetsPayment.h"
#include "features/vip/VipLooks.h"
#include "features/vip/privileges/VipRuleTexts.h"
#include "services/text/MoneyText.h"

namespace features::vip {
namespace {
const Component::Known<PayInPageVipBanner> known;
}

void PayInPageVipBanner::OnStart() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &PayInPageVipBanner::OnClick);
  if (auto* amounts = GetInParents<payments::PresetsPayment>())
    amounts->Filled.Subscribe(this, &PayInPageVipBanner::Show);
  if (auto* vip = GetController<VipManager>()) {
    vip->VipUpdated.Subscribe(this, &PayInPageVipBanner::Show);
    vip->VipReset.Subscribe(this, &PayInPageVipBanner::Show);
  }
  Show();
}

void PayInPageVipBanner::Show() {
  auto* vip = GetController<VipManager>();
  const UserSubscriptionRule* rule = nullptr;
  VipStatus offered = VipStatus::None;
  for (VipStatus status : {VipStatus::BRONZE, VipStatus::SILVER, VipStatus::GOLD, VipStatus::DIAMOND}) {
    if (!vip || IsDemo() || rule || status <= vip->GetVipStatus()) continue;
    rule = vip->DepositFor(status);
    offered = status;
  }
  needed = rule ? rule->Value : 0;
  auto* amounts = GetInParents<payments::PresetsPayment>();
  bool isPayable = rule && amounts && amounts->TakesOwn(needed);
  Host()->SetActive(isPayable);
  if (!isPayable) return;
  emblem->SetPictureName(EmblemOf(offered));
  text->SetTerm("VipBanner");
  text->SetParameters({TitleOf(offered), MoneyText(needed), DurationOf(*rule)});
}

void PayInPageVipBanner::OnClick() {
  if (auto* amounts = GetInParents<payments::PresetsPayment>()) amounts->OfferAtLeast(needed);
}

}  // namespace features::vip
