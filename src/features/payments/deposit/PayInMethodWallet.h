#pragma once
#include "engine/ui/Button.h"
#include "features/payments/deposit/PayInMethodBase.h"
#include "shell/widgets/QrCodeGenerator.h"

namespace features::payments {

// A wallet app pays the amount that was chosen: here, or on another phone by a code.
class TransactionsMethodOplati : public PayInMethodBase {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  void ShowAwaited(bool on) override;

 private:
  void OnOpen();
  void OnTerms();
  void ShowHow();
  void WakeButton();
  void TakeLink(const std::string& link);  // by which he pays; empty: he can't any more
  Ref<Text> methodName = field("methodName"), selectedSumText = field("selectedSumText");
  Ref<Text> how = field("how");  // what he does now
  Ref<Button> openButton = field("openButton");
  Ref<Object> scan = field("scan");  // where the code stands
  Ref<QrCodeGenerator> qRCodeGenerator = field("qRCodeGenerator");
};

}  // namespace features::payments
