/*
 * Finds the form template that fits a wanted consent, builds it under the message, and passes the
 * form's acceptance on to the message's own listeners before taking the form away.
 */
#include "features/account/agreements/PersonalDataInAppController.h"

namespace features::account {
namespace {

const Component::Known<PersonalDataInAppController> known;

}  // namespace

const PersonalDataInAppController::Form* PersonalDataInAppController::FormOf(TypeAgreement type) const {
  auto found = std::ranges::find(forms, type, &Form::typeAgreement);
  return found == forms.end() ? nullptr : &*found;
}

void PersonalDataInAppController::Activate(std::optional<TypeAgreement> type) {
  // The old form goes first, so two never stand here together. An empty type, or one without a
  // form, leaves the place cleared.
  if (instance) instance->Host()->Destroy();
  const Form* wanted = type ? FormOf(*type) : nullptr;
  if (!wanted) return;
  instance = wanted->form.Build(Host())->Get<PersonalDataInAppField>();
  instance->Open(*type);
  instance->InvitationAccepted.Subscribe(this, &PersonalDataInAppController::OnSuccess);
}

void PersonalDataInAppController::OnSuccess() {
  InvitationAccepted.Raise();
  Activate({});
}

}  // namespace features::account
