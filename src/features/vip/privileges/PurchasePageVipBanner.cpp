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
  if (auto* vip = GetController<VipManager>()) {
    vip->VipUpdated.Subscribe(this, &PurchasePageVipBanner::Show);
    vip->VipReset.Subscribe(this, &PurchasePageVipBanner::Show);
  }
  Show();
}

void PurchasePageVipBanner::Show() {
  needed = 0;
  auto* vip = GetController<VipManager>();
  VipStatus offered = VipStatus::None;
  if (vip && vip->Privileges() && !IsDemo())
    for (const UserSubscriptionRule& rule : vip->Privileges()->UserSubscriptionRule.params) {
      auto status = ParseEnum<VipStatus>(rule.VipStatus).value_or(VipStatus::None);
      if (!rule.Active || rule.Rule != depositRule || rule.Value <= 0 || status <= vip->GetVipStatus()) continue;
      if (offered != VipStatus::None && status >= offered) continue;
      offered = status;
      needed = rule.Value;
    }
  Host()->SetActive(needed > 0);
  if (needed <= 0) return;
  emblem->SetPictureName(EmblemOf(offered));
  text->SetTerm("VipBanner");
  text->SetParameters({TitleOf(offered), MoneyText(needed)});
}

void PurchasePageVipBanner::OnClick() {
  auto* amounts = GetInParents<payments::PresetsPayment>();
  if (!amounts) return;
  amounts->SetLastDeposit(std::max(needed, amounts->LastDeposit()));  // only ever raises it
  amounts->Activate({});
}

}  // namespace features::vip
