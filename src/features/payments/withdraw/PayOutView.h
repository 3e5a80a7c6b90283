#pragma once
#include "features/payments/widgets/TransactionMethodScroll.h"
#include "features/payments/withdraw/Withdrawable.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// The page on which the player chooses how his money is paid out. It also says how much he can withdraw.
class PayOutView : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Init(const TransactionsData& data) { transactionMethodScroll->UpdateData(data.Methods); }
  void LimitTo(const Withdrawable& now) {
    withdrawable = now;
    ShowBalance();
    ShowWaiting();
  }
  void OnPageDeactivated() { transactionMethodScroll->ResetScrollPosition(); }
  Event<TransactionMethod> Chosen;

 private:
  void OnChosen(TransactionMethod method) { Chosen.Raise(method); }
  void ShowBalance();
  void ShowWaiting();
  Withdrawable withdrawable;
  Ref<TransactionMethodScroll> transactionMethodScroll = field("transactionMethodScroll");
  Ref<Text> availableAmount = field("availableAmountTMP"), waiting = field("waiting");
};

}  // namespace features::payments
