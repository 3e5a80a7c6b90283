#pragma once
#include <functional>
#include <string>

#include "engine/base/Text.h"
#include "engine/scene/Component.h"
#include "features/account/agreements/AgreementConditionsController.h"
#include "features/account/agreements/PersonalAgreementsManager.h"
#include "features/account/signin/CodePages.h"

namespace features::account {

// A step that also asks for the consents without which nobody plays.
class AgreeingPage : public AuthorizationPage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;
  void ResetFields() override;

  void OnCreate() override;

 protected:
  bool CanContinue() const override;
  void Entered(std::function<void()> signedIn);                         // signs in
  static void Welcome(const char* analyticName, const Choice& choice);  // `choice` is sent once the player is signed in

  Ref<AgreementConditionsController> agreements = field("agreementConditionsController");

 private:
  bool entering = false;
};

// Few have a promo code: its field opens by a button. Closed, it holds none. "dot1": a mark that shows while it is
// closed.
class PromoCodeVisibilityController : public Component {
 public:
  void OnCreate() override;
  void Show(bool on);
  std::string Code() const { return Trim(Input()->GetText()); }

 private:
  void OnClick();
  InputField* Input() const { return inputObject->GetBelow<InputField>(Inactive::Include); }
  Ref<Button> fieldOpenButton = field("fieldOpenButton");
  Ref<Object> inputObject = field("inputObject"), dot1 = field("dot1");
  bool isShown = false;
};

// For a new player: the number ("phone"), the consents, and a promo code.
class LoginConfirmAgreementPage : public AgreeingPage {
 public:
  void Activate(const Param& param) override;
  void ResetFields() override;

 protected:
  void OnContinueClick() override;

 private:
  void LookUp(const AuthData& data, const AuthorizationProxy::Fail& tell);
  Ref<PromoCodeVisibilityController> promoCode = field("promoCode");
  Ref<Text> phone = field("phone");
  SubPageId codePage = field("codePage");
};

// Opens a deactivated account again.
class AccountUnblockingCodeSubPage : public SmsCodePage<AgreeingPage> {
 protected:
  bool CanContinue() const override { return SmsCodePage::CanContinue() && AgreeingPage::CanContinue(); }
  void OnContinueClick() override;
  void RequestCode(std::function<void(ServerError)> refused) override;
};

// The rules of the casino, to be read. They lead back to the step that opened them.
class AuthorizationEULAPage : public AuthorizationPage {
 public:
  void Activate(const Param& param) override;
  void OpenedFrom(SubPageId step) override { backPage = step; }

 protected:
  bool CanContinue() const override { return true; }
  void OnContinueClick() override { Owner().ChangeSubPage(BackPage()); }
};

}  // namespace features::account
