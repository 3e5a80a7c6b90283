#include "features/account/PersonalDataInAppField.h"

#include "core/ControllersManager.h"
#include "features/account/PersonalAgreementsManager.h"

namespace features::account {
namespace {

const Component::Known<PersonalDataInAppField> known("PersonalDataInAppField");

}  // namespace

void PersonalDataInAppField::OnCreate() {
  btnSend->Clicked.Subscribe(this, &PersonalDataInAppField::OnClickBtnSend);
  buttonAgreement->Changed.Subscribe(this, [this](bool) { CheckSendBtnInteractable(); });
  ShowState(false, false);
}

void PersonalDataInAppField::ShowState(bool sending, bool failed) {
  isSending = sending;
  if (notSent) notSent->SetActive(failed);
  CheckSendBtnInteractable();
}

void PersonalDataInAppField::CheckSendBtnInteractable() {
  btnSend->SetInteractable(!isSending && buttonAgreement->IsOn() && IsComplete());
}

void PersonalDataInAppField::OnClickBtnSend() {
  auto* manager = GetController<PersonalAgreementsManager>();
  if (!manager) return;
  ShowState(true, false);
  manager->UpdateAgreement(typeAgreement, true);  // not when he ticks it: he may leave without sending
  if (Json answers = Answers(); !answers.IsNull())
    manager->UpdateAgreementData(
        Json::Object({{PersonalData::GetFieldNameFromTypeAgreement(typeAgreement), answers}}).Write());
  manager->SendPersonalAgreements(WhileAlive(this, [this] { OnInvitationAccepted.Raise(); }),
                                  WhileAlive(this, [this] { ShowState(false, true); }));
}

}  // namespace features::account
