#include "features/account/signin/AgreementPages.h"

#include "core/Analytic.h"
#include "core/prefs/CustomPrefsManager.h"
#include "services/analytics/AnalyticsClients.h"

namespace features::account {
namespace {

const Component::Known<LoginConfirmAgreementPage> registration;
const Component::Known<PromoCodeVisibilityController> promoCode;
const Component::Known<AccountUnblockingCodeSubPage> unblocking;
const Component::Known<AuthorizationEULAPage> rules;

PersonalAgreementsManager* Manager() { return GetController<PersonalAgreementsManager>(); }

}  // namespace

// ---- consents

void AgreeingPage::OnCreate() {
  AuthorizationPage::OnCreate();
  agreements->OnAgreementStateChanged.Subscribe(this, [this](TypeAgreement, bool) { OnChanged(); });
}

void AgreeingPage::Activate(const Param& param) {
  entering = false;
  auto* manager = Manager();
  bool isEnabled = manager->IsEnabledOnRemoteConfig();
  if (isEnabled) manager->SetRegistrationOrRestoreState(true);
  for (TypeAgreement type : PersonalData::GetRequestsTypeAgreements()) {
    bool isShown = isEnabled || std::ranges::count(manager->BindingAgreements(), type);
    agreements->SetAgreementState(type, agreements->GetAgreementState(type), true, isShown);
  }
  agreements->SetVisibleTitleSmsPushEmail(isEnabled);
  agreements->SetVisibleTitleAdditional(isEnabled);
  agreements->CollapseAllTexts();
  AuthorizationPage::Activate(param);
}

void AgreeingPage::ResetFields() {
  AuthorizationPage::ResetFields();
  if (Manager()) Manager()->SetRegistrationOrRestoreState(false);
  for (TypeAgreement type : PersonalData::GetRequestsTypeAgreements())
    agreements->SetAgreementState(type, false, true, true);
}

void AgreeingPage::Deactivate() {
  if (isActive && !entering && Manager()) Manager()->SetRegistrationOrRestoreState(false);
  AuthorizationPage::Deactivate();
}

bool AgreeingPage::CanContinue() const {
  auto* manager = Manager();
  return manager && std::ranges::all_of(manager->BindingAgreements(),
                                        [this](TypeAgreement type) { return agreements->GetAgreementState(type); });
}

void AgreeingPage::Entered(const char* analyticName, const Choice& choice) {
  entering = true;
  CompleteSignIn([analyticName, choice] {
    Analytic::Send({analyticName});
    if (Manager()->IsEnabledOnRemoteConfig()) Manager()->SendPersonalAgreementsRegistration(choice);
  });
}

// ---- a new player

void PromoCodeVisibilityController::OnCreate() {
  fieldOpenButton->Clicked.Subscribe(this, &PromoCodeVisibilityController::OnClick);
  Show(false);
}

void PromoCodeVisibilityController::OnClick() {
  Show(!isShown);
  if (!isShown) return;
  Analytic::Send({"mq_registration_promocode_shown"});
  Analytic::Send({"mq_onetime_promocode_shown"});
  Input()->Activate();
}

void PromoCodeVisibilityController::Show(bool on) {
  isShown = on;
  if (!on) Input()->SetText("");
  inputObject->SetActive(on);
  if (dot1) dot1->SetActive(!on);
}

void LoginConfirmAgreementPage::Activate(const Param& param) {
  AgreeingPage::Activate(param);
  Analytic::Send({"mq_onetime_eula_citizenship_quest_shown"});
}

void LoginConfirmAgreementPage::ResetFields() {
  AgreeingPage::ResetFields();
  promoCode->Show(false);
}

void LoginConfirmAgreementPage::OnContinueClick() {
  // He may leave before the answer comes: what he ticked counts.
  auto registered = WhileAlive(this, [this, choice = agreements->Given()] {
    std::string id = std::to_string(IPlayer::Current->UserId());
    AnalyticsClients::Shared().attribution->SendEvent("af_signup", {{"user_id", id}});
    CustomPrefsManager::Instance().SetPrefValue("attribution_signup_sent", true, PrefsDataType::Custom);
    Entered("mq_onetime_eula_citizenship_quest_passed", choice);
  });
  Proxy().Register(Data().Code, Data().Phone.FullNumber, promoCode->Code(), registered, Refused());
}

// ---- back after a pause

void AccountUnblockingCodeSubPage::RequestCode(std::function<void(ServerError)> refused) {
  auto again = Done([] { Analytic::Send({"mq_onetime_request_unblock"}); });
  Proxy().GetUnblockCode(Data().Phone.FullNumber, again, Refused(std::move(refused)));
}

void AccountUnblockingCodeSubPage::OnContinueClick() {
  auto entered = [this, choice = agreements->Given()] { Entered("mq_unblock_code_enter_success", choice); };
  Proxy().UnblockAccount(codeField->Value(), Data().Phone.FullNumber, WhileAlive(this, entered),
                         Refused([this](ServerError) { codeField->ExpectAnother(); }));
}

// ---- the rules

void AuthorizationEULAPage::Activate(const Param& param) {
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_onetime_eula_show"});
}

}  // namespace features::account
