#pragma once
#include "core/names/SubPageId.h"
#include "features/account/signin/CodePages.h"

namespace features::account {

// Gives the account an e-mail address: the address, then the code that was sent there.
class AttachEmail : public AuthorizationPage {
 public:
  void Activate(const Param& param) override;
  void ResetFields() override;

 protected:
  bool CanContinue() const override { return !emailField->Value().empty(); }
  void OnContinueClick() override;

 private:
  Ref<EmailField> emailField = field("emailField");
  SubPageId pageToConfirm = field("pageToConfirm");
};

class ConfirmAttachEmail : public MailCodePage {
 public:
  void Activate(const Param& param) override;
  SubPageId BackPage() const override { return isAttached ? SubPageId::None : backPage; }  // none: the page is left

 private:
  void OnContinueClick() override;
  bool isAttached = false;
};

}  // namespace features::account
