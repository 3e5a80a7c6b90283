#include "features/promo/PromoCampaignsPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/remote/RemoteRecords.h"
#include "engine/ui/Action.h"
#include "features/promo/PromoCampaignsController.h"
#include "models/GameData.h"
#include "models/PromoCampaignsModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/menu/MenuRowRule.h"
#include "shell/pages/LeaveClosedPage.h"
#include "shell/pages/PageParameter.h"

namespace features::promo {
namespace {

const Component::Known<ReferralSupPage> referralKnown;
const Component::Known<PromoCampaignsPage> known;
const Action::Known showRules("ShowRules", &PromoCampaignsPage::ShowRules);

using enum TypeTabsSubPage;

PromoReferralConfiguration Switches() {
  return Remote<PromoReferralConfiguration>(RemoteConfigParam::ReferralAndPromo);
}

// Beside the history of it.
bool HasContents() {
  return std::ranges::any_of(std::array{PromoCampaigns, PromoCode, Referral}, &PromoCampaignsPage::IsOn);
}

// ---- the way there

// While the market has the page, and the casino something to show on it.
class PromoMenuRule : public MenuRowRule {
 public:
  bool IsOffered() const override {
    return CountryContainer::Current().isReferralAvailable && Switches().referralAndPromoEnabled && HasContents();
  }
};
const Component::Known<PromoMenuRule> rule;

}  // namespace

// ---- friends

void ReferralSupPage::OnCreate() {
  for (referral::ReferralSubPage* page :
       {static_cast<referral::ReferralSubPage*>(info), static_cast<referral::ReferralSubPage*>(rules)})
    Ref(page)->SendAnalyticEvent.Subscribe(this, &ReferralSupPage::SendAnalyticEvent);
  IPlayer::Changed.Subscribe(this, &ReferralSupPage::Begin);
  Begin();
}

void ReferralSupPage::Begin() {
  manager = std::make_unique<referral::ReferralManager>(std::vector<referral::ReferralSubPage*>{info, rules});
  manager->Proxy.CodeArrived.Subscribe(this, [this] { SendAnalyticEvent("mq_referral_program_get_code"); });
  if (info->IsActive()) Activate({});
}

void ReferralSupPage::SendAnalyticEvent(const std::string& name) { Analytic::Send({name}); }

void ReferralSupPage::Activate(const Param& param) {
  SubPageWithTab::Activate(param);
  manager->Activate();
  info->Host()->SetActive(true);
  info->Activate({});
  RaiseOnLoadDataTab(this);
}

void ReferralSupPage::Deactivate() {
  SubPageWithTab::Deactivate();
  if (info->Host()->IsActive()) info->Deactivate();
}

// ---- the page

void PromoCampaignsPage::Init() {
  if (std::exchange(isReady, true)) return;
  for (const auto& tab : subPageTabs) {
    tab->Init();
    tab->TabClicked.Subscribe(this, &PromoCampaignsPage::OnClickTab);
  }
  if (auto* codes = GetController<PromoCodeController>())
    codes->WantsCampaigns.Subscribe(this, [this] { OnClickTab(FindTab(PromoCampaigns)); });
  IPlayer::Changed.Subscribe(this, [this] { last = None; });
  GetModel<PromoCampaignsModel>()->ModelUpdated.Subscribe(this, &PromoCampaignsPage::ShowRulesButton);
  promoSubPage->GetPrizeClicked.Subscribe(this, &PromoCampaignsPage::OpenHistory);
}

bool PromoCampaignsPage::IsOn(TypeTabsSubPage type) {
  auto* controller = GetController<PromoCampaignsController>();
  if (type == PromoCampaigns) return controller && controller->IsFeatureEnabled();
  return type == PromoCode ? Switches().promoEnabled : type != Referral || Switches().referralEnabled;
}

SubPageTab* PromoCampaignsPage::FindTab(TypeTabsSubPage type) const {
  auto found = std::ranges::find_if(subPageTabs, [=](const auto& tab) { return tab->Type() == type; });
  return found != subPageTabs.end() && IsOn(type) ? found->Get() : nullptr;
}

void PromoCampaignsPage::Activate(const Param& param) {
  Init();
  CloseTab();
  DefaultPage::Activate(param);
  if (!HasContents()) return World::Current().Later(LeaveClosedPage);
  PageParameter wish(param);
  auto wanted = wish.As<TypeTabsSubPage>(
      {{"PROMOCODE", PromoCode}, {"REFERRAL", Referral}, {"HISTORYPROMOREFERRAL", HistoryPromoReferral}});
  if (param.Empty() && !IsOn(PromoCampaigns)) wanted = last;  // they would come first
  for (const auto& tab : subPageTabs) tab->SetActiveTab(IsOn(tab->Type()));
  SubPageTab* first = wanted ? FindTab(*wanted) : nullptr;
  for (auto type : {PromoCampaigns, PromoCode, Referral, HistoryPromoReferral})
    if (!first) first = FindTab(type);
  OnClickTab(first);
  if (first->Type() != PromoCode) return;
  if (!wish.data.empty()) promoSubPage->SetDeepLinkText(wish.data);
  if (param.Empty() && Switches().shadowCheckEnableAndroid) promoSubPage->ShadowCheckClipboard();
}

void PromoCampaignsPage::Deactivate() {
  DefaultPage::Deactivate();
  CloseTab();
}

void PromoCampaignsPage::CloseTab() {
  if (currentSubPageTab) currentSubPageTab->SubPageWithTab()->Deactivate();
  currentSubPageTab = nullptr;
}

void PromoCampaignsPage::OnClickTab(SubPageTab* tab) {
  if (!tab || currentSubPageTab == tab) return;
  TypeTabsSubPage from = currentSubPageTab ? currentSubPageTab->Type() : None;
  CloseTab();
  currentSubPageTab = tab;
  last = tab->Type();
  for (const auto& one : subPageTabs) {
    one->SetTab(tab->Type());
    one->SelectTab(one.Get() == tab);
  }
  Analytic::Send({"mq_bonus_page_open", {{{"Type", tab->Type()}}}});
  ShowRulesButton();
  icons->SetActive(tab->Type() == PromoCampaigns);
  tab->SubPageWithTab()->Activate(from);
}

// Campaigns have rules of their own: without any there are none.
void PromoCampaignsPage::ShowRulesButton() {
  auto tab = currentSubPageTab ? currentSubPageTab->Type() : None;
  bool hasCampaigns = !GetModel<PromoCampaignsModel>()->Campaigns().empty();
  rulesButton->SetActive(tab == PromoCode || (tab == PromoCampaigns && hasCampaigns));
}

void PromoCampaignsPage::ShowRules() {
  if (currentSubPageTab && currentSubPageTab->Type() == PromoCampaigns) return campaigns->ShowRulesPopup();
  ShowPopup(PopupData::PromoCampaignsRulesPopup, "PromoRules", "PromoCodeRules", {"PromoUnderstood"});
}

}  // namespace features::promo
