#pragma once
#include <memory>
#include <optional>
#include <string>

#include "api/Asking.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "features/payments/deposit/PayInMethodBase.h"
#include "shell/buttons/ClipboardButtons.h"
#include "shell/widgets/QrCodeGenerator.h"

namespace features::payments {

// What he has to pay at a bank, and the links that have come for it: another one may be another bill.
struct BankPayment {
  EripBankData bank;
  TransactionMethod method;    // with its amount
  std::string shortLink = {};  // by which another device can pay
  std::string longLink = {};   // to the bank's page, or its app
};

NAMED_ENUM(PayInNotificationType, Sms = 0, Push = 1)

// The payment as a code to scan, as words to type at the bank, and as a link that goes to the player's phone: then he
// waits a while before he can send it again, also when he left and came back.
class PayInMethodBank : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;  // a shared BankPayment
  void Deactivate() override;
  void OnFrame() override;

 private:
  void Send(PayInNotificationType type);
  void OnSent(PayInNotificationType type, const ReqEvtArgs& answer);
  void OnWebsite();
  void ShowSending();
  void ShowWebsite();

  std::shared_ptr<BankPayment> payment;
  Question sending{this}, website{this};
  std::optional<double> waitsUntil;  // on a clock that goes on while he looks for the message
  PayInNotificationType sentNotification = PayInNotificationType::Sms;
  std::string sentLink;
  int shownSeconds = -1;
  Ref<Text> bankName = field("bankName"), selectedSumText = field("selectedSumText"), details = field("details");
  Ref<Text> waiter = field("waiter"), fee = field("fee");  // what the bank keeps
  Ref<Button> smsButton = field("smsButton"), pushButton = field("pushButton");
  Ref<Button> websiteButton = field("websiteButton");
  Ref<Object> waiting = field("waiting");  // on that button
  Ref<CopyButton> copyButton = field("copyButton");
  Ref<QrCodeGenerator> qRCodeGenerator = field("qRCodeGenerator");
};

}  // namespace features::payments
