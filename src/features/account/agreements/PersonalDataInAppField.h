#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "features/account/Account.h"
#include "models/agreements/PersonalData.h"

namespace features::account {

// A form in a message. As it stands it asks for consent alone; its kinds ask for more, which goes to the casino with
// it.
class PersonalDataInAppField : public Component {
 public:
  void Open(TypeAgreement type) { typeAgreement = type; }
  Event<> InvitationAccepted;  // the casino has it

  void OnCreate() override;

 protected:
  virtual bool IsComplete() const { return true; }  // beside the consent
  virtual Json Answers() const { return {}; }       // by the casino's keys; null: none are asked for
  virtual void Prepare() { Send(); }                // what must happen first; ends with `Send` or `Fail`
  void Send();
  void Fail() { ShowState(false, true); }
  void Rest() { ShowState(false, false); }  // nothing is sent, and nothing has failed
  void CheckSendBtnInteractable();

 private:
  void OnClickBtnSend();
  void ShowState(bool sending, bool failed);

  Ref<Button> btnSend = field("btnSend");
  Ref<Toggle> buttonAgreement = field("buttonAgreement");
  Ref<Object> notSent = field("notSent");  // says that it can be tried again
  TypeAgreement typeAgreement = TypeAgreement::INVITE;
  bool isSending = false;
};

}  // namespace features::account
