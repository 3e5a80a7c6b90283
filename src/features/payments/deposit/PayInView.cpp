#include "features/payments/deposit/PayInView.h"

#include "core/names/PageId.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/PortraitLayout.h"
#include "services/text/MoneyText.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<PayInView> known;

}  // namespace

void PayInView::OnCreate() {
  DefaultSubPage::OnCreate();
  transactionMethodScroll->Chosen.Subscribe(this, &PayInView::OnChosen);
  payInBackButton->Clicked.Subscribe(this, &PayInView::OnBack);
  place = Host()->Rect();
}

void PayInView::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  if (auto* given = param.Find<PageNavigationData>(); given && given->sourcePageId == PageId::BonusPage) {
    source = given->sourcePageId;
    auto* amount = given->param.Get<Decimal>();
    fixedAmount = amount ? std::optional(*amount) : std::nullopt;
    campaign = given->title;
    campaignFinish = given->finish;
    most = given->most;
  }
  ShowSettled();
  StopRoutines();
  CoFollowCampaign();
}

void PayInView::ShowSettled() {
  backRow->SetActive(source != PageId::None);
  MakeRoom();
  sum->Host()->SetActive(fixedAmount.has_value());
  sum->SetTerm("PayInSelectedSum");
  sum->SetParameters({MoneyText(fixedAmount.value_or(0))});
}

// Lying, the row stands beside the tabs; upright there is room only above the ways to pay.
void PayInView::MakeRoom() {
  RectTransform below = place;
  if (backRow->IsActive()) {
    const float height = backRow->Rect().size.y;
    below.size.y -= height;
    below.position.y -= height / 2;
  }
  NeedInParents<PortraitLayout>()->Add(Host(), below, below);
}

bool PayInView::HasEnded() const {
  auto end = campaignFinish.empty() ? std::nullopt : FindTimeSince1970(campaignFinish);
  return end && end->ToUtc() <= ServerNow();
}

bool PayInView::Settles(const Decimal& amount) const {
  return fixedAmount && amount >= *fixedAmount && amount <= std::max(*fixedAmount, most);
}

std::string PayInView::CampaignWith(const Decimal& other) const {
  if (!HasCampaign()) return "";
  return Settles(other) ? Format(Term("UpsaleCampaignWithBoth"), campaign, MoneyText(other))
                        : Format(Term("UpsaleCampaign"), campaign, MoneyText(*fixedAmount));
}

void PayInView::LeaveCampaign() {
  campaign.clear();
  ShowCampaign();
}

void PayInView::ShowCampaign() {
  if (IsCampaignOver()) {
    campaignName->SetTerm("PayInCampaignOver");
    campaignName->SetParameters({campaign});
  } else {
    campaignName->SetText(campaign);
  }
}

// Shows the campaign until it is over, which may happen while the player chooses or while the phone sleeps.
Routine PayInView::CoFollowCampaign() {
  ShowCampaign();
  while (!campaign.empty() && !IsCampaignOver()) co_await RealSeconds(1);
  ShowCampaign();
}

void PayInView::ForgetCampaign() {
  source = PageId::None;
  fixedAmount.reset();
  LeaveCampaign();
  ShowSettled();
}

void PayInView::OnPageDeactivated() { transactionMethodScroll->ResetScrollPosition(); }

void PayInView::OnBack() { OpenPage(source); }

}  // namespace features::payments
