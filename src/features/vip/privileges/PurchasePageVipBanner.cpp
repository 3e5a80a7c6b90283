#include "features/vip/privileges/PurchasePageVipBanner.h"

#include "core/ControllersManager.h"
#include "features/payments/deposit/PresetsPayment.h"
#include "features/vip/VipLooks.h"
#include "features/vip/privileges/VipRuleTexts.h"
#include "services/text/MoneyText.h"

namespace features::vip {
namespace {
const Component::Known<PurchasePageVipBanner> known;
}

void PurchasePageVipBanner::OnStart() {
  Get<Button>()->Clicked.Subscribe(this, &PurchasePageVipBanner::OnClick);
  if (auto* amounts = GetInParents<payments::PresetsPayment>())
    amounts->Filled.Subscribe(this, &PurchasePageVipBanner::Show);
  if (auto* vip = GetController<VipManager>()) {
    vip->VipUpdated.Subscribe(this, &PurchasePageVipBanner::Show);
    vip->VipReset.Subscribe(this, &PurchasePageVipBanner::Show);
  }
  Show();
}

void PurchasePageVipBanner::Show() {
  needed = 0;
  std::string duration;
  auto* vip = GetController<VipManager>();
  VipStatus offered = VipStatus::None;
  if (vip && vip->Privileges() && !IsDemo())
    for (const UserSubscriptionRule& rule : vip->Privileges()->UserSubscriptionRule.params) {
      auto status = ParseEnum<VipStatus>(rule.VipStatus).value_or(VipStatus::None);
      if (!rule.Active || rule.Rule != depositRule || rule.Value <= 0 || status <= vip->GetVipStatus()) continue;
      if (offered != VipStatus::None && status >= offered) continue;
      offered = status;
      needed = rule.Value;
      duration = DurationOf(rule);
    }
  auto* amounts = GetInParents<payments::PresetsPayment>();
  bool isPayable = needed > 0 && amounts && amounts->TakesOwn(needed);
  Host()->SetActive(isPayable);
  if (!isPayable) return;
  emblem->SetPictureName(EmblemOf(offered));
  text->SetTerm("VipBanner");
  text->SetParameters({TitleOf(offered), MoneyText(needed), duration});
}

void PurchasePageVipBanner::OnClick() {
  if (auto* amounts = GetInParents<payments::PresetsPayment>()) amounts->Offer(needed);
}

}  // namespace features::vip
