#include "features/payments/deposit/PurchaseView.h"

#include "core/names/PageId.h"
#include "services/text/MoneyText.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<PurchaseView> known;

}  // namespace

void PurchaseView::OnCreate() {
  DefaultSubPage::OnCreate();
  transactionMethodScroll->Chosen.Subscribe(this, &PurchaseView::OnChosen);
  payInBackButton->Clicked.Subscribe(this, &PurchaseView::OnBack);
}

void PurchaseView::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  if (auto* given = param.Get<PageNavigationData>(); given && given->sourcePageId == PageId::BonusPage) {
    source = given->sourcePageId;
    if (auto* amount = given->param.Get<Decimal>()) fixedAmount = *amount;
    campaign = given->title;
  }
  backRow->SetActive(source != PageId::None);
  sum->Host()->SetActive(fixedAmount.has_value());
  sum->SetTerm("PayInSelectedSum");
  sum->SetParameters({MoneyText(fixedAmount.value_or(0))});
  campaignName->SetText(campaign);
}

void PurchaseView::OnPageDeactivated() {
  source = PageId::None;
  fixedAmount.reset();
  campaign.clear();
  transactionMethodScroll->ResetScrollPosition();
}

void PurchaseView::OnBack() { OpenPage(source); }

}  // namespace features::payments
