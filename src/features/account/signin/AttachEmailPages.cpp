#include "features/account/signin/AttachEmailPages.h"

#include "core/Analytic.h"
#include "engine/base/Text.h"
#include "models/profile/ProfileProxy.h"
#include "shell/pages/IPageNavigator.h"

namespace features::account {
namespace {

const Component::Known<StepsPage> page;
const Component::Known<AttachEmail> address;
const Component::Known<ConfirmAttachEmail> code;

}  // namespace

void AttachEmail::Activate(const Param& param) {
  ResetFields();
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_add_email_shown"});
}

void AttachEmail::ResetFields() {
  AuthorizationPage::ResetFields();
  emailField->ResetField();
}

void AttachEmail::OnContinueClick() {
  if (!emailField->Check()) return Analytic::Send({"mq_add_email_validation_failed"});
  Data().Email = emailField->Value();
  Proxy().RequestEmailCode(Data().Email, Done([this] { Owner().ChangeSubPage(pageToConfirm); }), Refused());
}

void ConfirmAttachEmail::Activate(const Param& param) {
  isAttached = false;
  MailCodePage::Activate(param);
}

void ConfirmAttachEmail::OnContinueClick() {
  auto attached = Done([this] {
    isAttached = true;
    Analytic::Send({"mq_add_email_success"});
    ProfileProxy().GetProfileData({});
    NeedController<IPageNavigator>()->ReturnPreviousPage();
  });
  Proxy().AttachEmail(Trim(codeField->Value()), Data().Email, attached, Refused({}, "IncorrectlyCode"));
}

}  // namespace features::account
