#include "features/payments/deposit/PurchaseView.h"

#include "core/names/PageId.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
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
  if (auto* given = param.Find<PageNavigationData>(); given && given->sourcePageId == PageId::BonusPage) {
    source = given->sourcePageId;
    if (auto* amount = given->param.Get<Decimal>()) fixedAmount = *amount;
    campaign = given->title;
    campaignFinish = given->finish;
  }
  backRow->SetActive(source != PageId::None);
  sum->Host()->SetActive(fixedAmount.has_value());
  sum->SetTerm("PayInSelectedSum");
  sum->SetParameters({MoneyText(fixedAmount.value_or(0))});
  StopRoutines();
  CoFollowCampaign();
}

bool PurchaseView::IsCampaignOver() const {
  auto end = campaign.empty() || campaignFinish.empty() ? std::nullopt : FindTimeSince1970(campaignFinish);
  return end && end->ToUtc() <= ServerNow();
}

void PurchaseView::LeaveCampaign() {
  campaign.clear();
  ShowCampaign();
}

void PurchaseView::ShowCampaign() {
  if (IsCampaignOver()) {
    campaignName->SetTerm("PayInCampaignOver");
    campaignName->SetParameters({campaign});
  } else {
    campaignName->SetText(campaign);
  }
}

// Shows the campaign until it is over, which may happen while the player chooses or while the phone sleeps.
Routine PurchaseView::CoFollowCampaign() {
  ShowCampaign();
  while (!campaign.empty() && !IsCampaignOver()) co_await RealSeconds(1);
  ShowCampaign();
}

void PurchaseView::OnPageDeactivated() {
  source = PageId::None;
  fixedAmount.reset();
  LeaveCampaign();
  transactionMethodScroll->ResetScrollPosition();
}

void PurchaseView::OnBack() { OpenPage(source); }

}  // namespace features::payments
