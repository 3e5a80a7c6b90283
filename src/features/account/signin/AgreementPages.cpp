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
  agreements->AgreementStateChanged.Subscribe(this, [this](TypeAgreement, bool) { OnChanged(); });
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

void AgreeingPage::Entered(std::function<void()> signedIn) {
  entering = true;
  CompleteSignIn(std::move(signedIn));
}

void AgreeingPage::Welcome(const char* analyticName, const Choice& choice) {
  Analytic::Send({analyticName});
  // His own settings say only later whether the casino takes them.
  Manager()->SendPersonalAgreementsRegistration(choice);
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
  phone->SetText(PhoneFormatHelper::WithPrefix(Data().Phone));
  Analytic::Send({"mq_onetime_eula_citizenship_quest_shown"});
}

void LoginConfirmAgreementPage::ResetFields() {
  AgreeingPage::ResetFields();
  promoCode->Show(false);
}

void LoginConfirmAgreementPage::OnContinueClick() {
  // A copy: the page may have been left when the answer comes.
  auto welcome = [choice = agreements->Given()] {
    std::string id = std::to_string(IPlayer::Current->UserId());
    AnalyticsClients::Shared().attribution->SendEvent("af_signup", {{"user_id", id}});
    CustomPrefsManager::Instance().SetPrefValue("attribution_signup_sent", true, PrefsDataType::Custom);
    Welcome("mq_onetime_eula_citizenship_quest_passed", choice);
  };
  auto tell = Refused();
  bool isUnsure = Data().Registered != nullptr;  // the last tap may have made the account
  Data().Registered = welcome;
  if (isUnsure) return LookUp(Data(), tell);
  auto refused = WhileAlive(this, [this, tell, data = Data()](const Refusal& why) {
    if (why.isLost) return LookUp(data, tell);
    Data().Registered = {};
    Refusal told = why;
    if (!why.isExplained && !promoCode->Code().empty()) told.term = "RegisterPromoRefused";
    tell(told);
  });
  Proxy().Register(Data().Code, Data().Phone.FullNumber, promoCode->Code(),
                   WhileAlive(this, [this, welcome] { Entered(welcome); }), refused);
}

// Tries to sign in: that works if the registration has made the account. If the code was used up, another one is sent.
void LoginConfirmAgreementPage::LookUp(const AuthData& data, const AuthorizationProxy::Fail& tell) {
  auto refused = WhileAlive(this, [this, tell, phone = data.Phone.FullNumber](const Refusal& why) {
    if (!isActive) return;
    if (why.error == ServerError::INVALID_CODE || why.error == ServerError::CODE_EXPIRED)
      return Proxy().RequestCode(phone, Done([this] { Owner().ChangeSubPage(codePage); }), tell);
    if (!why.isLost) Data().Registered = {};
    tell(why.error == ServerError::PHONE_NOT_EXISTS ? Refusal{ServerError::UNDEFINED, "ConnectionError"} : why);
  });
  Proxy().ConfirmCode(data.Code, data.Phone.FullNumber,
                      WhileAlive(this, [this, welcome = data.Registered] { Entered(welcome); }), refused);
}

// ---- back after a pause

void AccountUnblockingCodeSubPage::RequestCode(std::function<void(ServerError)> refused) {
  auto again = Done([] { Analytic::Send({"mq_onetime_request_unblock"}); });
  Proxy().GetUnblockCode(Data().Phone.FullNumber, again, Refused(std::move(refused)));
}

void AccountUnblockingCodeSubPage::OnContinueClick() {
  auto entered = [this, choice = agreements->Given()] {
    Entered([choice] { Welcome("mq_unblock_code_enter_success", choice); });
  };
  Proxy().UnblockAccount(codeField->Value(), Data().Phone.FullNumber, WhileAlive(this, entered),
                         Refused([this](ServerError) { codeField->ExpectAnother(); }, "IncorrectlyCode"));
}

// ---- the rules

void AuthorizationEULAPage::Activate(const Param& param) {
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_onetime_eula_show"});
}

}  // namespace features::account
