#include "features/vip/privileges/VipStatusPrivilegesPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/ScrollView.h"
#include "features/vip/club/VipStatusPage.h"
#include "features/vip/privileges/VipRuleTexts.h"
#include "models/GameData.h"

namespace features::vip {
namespace {
const Component::Known<PointRule> point;
const Component::Known<RulesHolder> holder;
const Component::Known<VipPrivilegesRuleText> text;
const Component::Known<VipCardPrivilegeRulesPanel> panel;
const Component::Known<VipStatusPrivilegesPage> known;

VipStatus MyStatus() { return NeedController<VipManager>()->GetVipStatus(); }
}  // namespace

void PointRule::SetEnabled(bool state) {
  star->SetActive(state);
  circle->SetActive(!state);
}

void RulesHolder::SetNumberLine(const std::string& text) {
  numberLine->Host()->SetActive(!text.empty());
  numberLine->SetText(text);
}

void VipPrivilegesRuleText::SetRuleText(const RuleTexts& texts, bool isOpen) {
  if (mark) mark->SetEnabled(isOpen);
  if (description) description->SetText(texts.description);
  if (duration) duration->SetText(texts.duration);
}

// ---- a status

void VipCardPrivilegeRulesPanel::OnCreate() {
  getVip->Clicked.Subscribe(this, &VipCardPrivilegeRulesPanel::OnGetVipButtonClicked);
  trial->Clicked.Subscribe(this, &VipCardPrivilegeRulesPanel::OnTrialButtonClicked);
}

void VipCardPrivilegeRulesPanel::Init(const VipManager& vip) {
  const auto& subscription = GetModel<ProfileModel>()->ProfileData.subscription;
  bool isMine = subscription && vip.GetVipStatus() == status;
  if (card)
    card->Show(status, subscription ? std::to_string(subscription->UserId) : "",
               isMine ? EndDateOf(*subscription) : "");
  bool isPicture = CountryContainer::Current().vipParams.useIconThenText;
  if (card && isPicture) card->Host()->SetActive(false);
  picture->Host()->SetActive(isPicture);
  picture->SetPictureName(MarketPicture(status, &core::VipSpriteData::vipSprite3D));
  const UserSubscriptionRule *deposit = vip.DepositFor(status), *free = nullptr;
  if (deposit && !MayReach(*deposit)) deposit = nullptr;
  size_t shown = 0;
  if (vip.Privileges()) {
    for (const UserSubscriptionRule& one : vip.Privileges()->UserSubscriptionRule.params) {
      if (!one.Active || one.VipStatus != NameOf(status)) continue;
      if (one.Rule == trialRule) free = &one;
      auto words = GetRuleTexts(one);
      if (!words) continue;
      if (shown == texts.size()) texts.push_back(rule.Build<VipPrivilegesRuleText>(rules->GridItemsTransform()));
      texts[shown]->Host()->SetActive(true);
      texts[shown++]->SetRuleText(*words, MayReach(one));
    }
    const auto& trials = vip.Privileges()->TrialSubscriptionAvailable;
    auto offered = trials.find(NameOf(status));
    if (offered == trials.end() || !offered->second || IsDemo() || vip.GetVipStatus() >= status) free = nullptr;
  }
  rules->SetNumberLine(shown > 1 ? Term("VipRuleEither") : "");
  mine->SetActive(isMine);
  for (; shown < texts.size(); ++shown) texts[shown]->Host()->SetActive(false);
  ShowButton(getVip, deposit ? GetVipText(*deposit) : "");
  ShowButton(trial, free ? Format(Term("VipTrial"), DurationOf(*free)) : "");
}

// Whether this way to the status lifts the player, or lets him keep it for longer.
bool VipCardPrivilegeRulesPanel::MayReach(const UserSubscriptionRule& one) const {
  VipStatus mine = MyStatus();
  if (IsDemo() || mine > status) return false;
  if (mine < status) return true;
  const auto& subscription = GetModel<ProfileModel>()->ProfileData.subscription;
  if (!subscription || subscription->EndTime.empty()) return false;
  if (one.ReactivateDaysToEnd < 0) return true;
  auto end = FindTimeSince1970(subscription->EndTime);
  return end && end->AddDays(-one.ReactivateDaysToEnd) < ServerNowLocal();
}

void VipCardPrivilegeRulesPanel::ShowButton(Button* button, const std::string& text) {
  button->Host()->SetActive(!text.empty());
  if (!text.empty()) button->NeedBelow<Text>()->SetText(text);
}

void VipCardPrivilegeRulesPanel::OnGetVipButtonClicked() {
  Analytic::Send({"mq_vip_deposit", {{{"Selected vip-status", NameOf(status)}}}});
  OpenPage(PageId::Purchase);
}

void VipCardPrivilegeRulesPanel::OnTrialButtonClicked() { NeedController<VipManager>()->StartTrial(status, trial); }

// ---- all of them

void VipStatusPrivilegesPage::OnStart() {
  if (auto* vip = GetController<VipManager>()) vip->VipUpdated.Subscribe(this, &VipStatusPrivilegesPage::ShowPanels);
  auto* navigator = GetController<IPageNavigator>();
  for (const auto& tab : tabs) tab->Init(navigator);
  if (navigator) navigator->SubPageChanged.Subscribe(this, &VipStatusPrivilegesPage::OnSubPageChanged);
}

void VipStatusPrivilegesPage::OnSubPageChanged(ISubPage* subPage) {
  for (const auto& tab : tabs) tab->SetSelected(tab->SubPageId() == subPage->SubPage());
}

void VipStatusPrivilegesPage::Activate(const Param& param) {
  VariantPage::Activate(param);
  for (auto* scroll : GetAllBelow<ScrollView>()) scroll->SetNormalizedPosition({0, 1});
  SubPageId wanted = NamedIn(param);
  bool isTable = wanted == SubPageId::VipBenefits;
  if (ISubPage* shown = isTable ? TryActivateSubPage(wanted) : TryActivateMainSubPage()) OnSubPageChanged(shown);
  if (wanted != SubPageId::None) Analytic::Send({isTable ? "mq_vip_benefits" : "mq_vip_upgrade"});
  ShowPanels();
}

void VipStatusPrivilegesPage::ShowPanels() {
  if (auto* vip = GetController<VipManager>())
    for (auto* each : GetAllBelow<VipCardPrivilegeRulesPanel>(Inactive::Include)) each->Init(*vip);
}

}  // namespace features::vip
