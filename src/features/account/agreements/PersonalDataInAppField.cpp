/*
 * Carries a consent form from the tick to the casino's answer. A click puts the button to sleep
 * and calls `Prepare`, which leads to `Send`; the answer then raises `InvitationAccepted` or ends
 * in `Fail`, which wakes the button for another try. After a success the button stays asleep, so
 * the same consent isn't sent twice.
 */
#include "features/account/agreements/PersonalDataInAppField.h"

#include "core/ControllersManager.h"
#include "features/account/agreements/PersonalAgreementsManager.h"

namespace features::account {
namespace {

const Component::Known<PersonalDataInAppField> known;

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
  ShowState(true, false);
  Prepare();
}

void PersonalDataInAppField::Send() {
  auto* manager = GetController<PersonalAgreementsManager>();
  if (!manager) return Fail();
  std::optional<std::string> data;
  // Null answers leave `data` empty and the consent goes alone; otherwise they are nested under
  // the key of this consent.
  if (Json answers = Answers(); !answers.IsNull())
    data = Json::Object({{PersonalData::GetFieldNameFromTypeAgreement(typeAgreement), answers}}).Write();
  manager->SendPersonalAgreements({{typeAgreement, true}}, data,
                                  WhileAlive(this, [this] { InvitationAccepted.Raise(); }),
                                  WhileAlive(this, [this] { Fail(); }));
}

}  // namespace features::account
