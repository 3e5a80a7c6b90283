#pragma once
#include <string>
#include <vector>

#include "api/Asking.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Toggle.h"
#include "features/payments/withdraw/PayOutMethodBase.h"
#include "shell/fields/ValidatedField.h"
#include "shell/pages/IStepBack.h"
#include "shell/timers/TimerToRequestCode.h"

namespace features::payments {

// Where the player withdraws to the balance of a phone. For one method, he first enters a code that the casino has sent
// to this phone.
class PayOutPhoneView : public PayOutMethodBase, public IStepBack {
 public:
  void OnCreate() override;
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  bool StepBack() override;  // from the code to the number
  void OnWrongCode() override { smsField->SetText(""); }
  void Forget() override { hasNumber = false; }

 private:
  bool ViewWithSms() const { return methodData && methodData->Type == "phoneWithSms"; }
  std::string SelectedProvider() const;  // as the casino names it; nothing while none is chosen
  void ShowStep(bool isCode);
  void CheckNextButton();
  void SetNextStep();
  std::string NumberText() const;
  void OnCodeMissing();
  void GetSms();
  void OnSmsSent(const ReqEvtArgs& answer);
  void OnChanged(std::string) { CheckNextButton(); }
  void OnField();
  void OnPhoneEndEdit(std::string);

  struct Provider {
    std::string name = field("name"), nameWithSms = field("nameWithSms");
    Ref<Toggle> toggle = field("toggle");
  };
  std::vector<Provider> providers = field("providers");
  Ref<PhoneField> phoneNumInput = field("phoneNumInput");
  Ref<InputField> smsField = field("smsField");
  Ref<Object> phoneContent = field("phoneContent"), smsContent = field("smsContent");
  Ref<Text> smsReceivingText = field("smsReceivingText");
  Ref<Button> nextButton = field("nextButton");
  Ref<TimerToRequestCode> reSendSms = field("reSendSms");

  Question code{this};
  std::string winId;
  int minSmsSymbolsCount = 1, maxSmsSymbolsCount = 99;
  bool isSmsRequested = false, hasNumber = false;
  float delayBeforeOperatorClick = field("delayBeforeOperatorClick", 0.2f);
  Tween operatorCheck;
};

}  // namespace features::payments
