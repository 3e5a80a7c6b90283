#pragma once
#include "core/SeverActionPageMapping.h"
#include "features/payments/widgets/TransactionMethodScroll.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// How do you want to pay? A campaign may have settled the amount already: then a tap on a way starts the payment, and a
// button leads back to the campaign.
class PurchaseView : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void OnPageDeactivated();

  void Init(const TransactionsData& data) { transactionMethodScroll->UpdateData(data.Methods); }
  std::optional<Decimal> FixedAmount() const { return fixedAmount; }
  Event<TransactionMethod> Chosen;

 private:
  void OnChosen(TransactionMethod method) { Chosen.Raise(method); }
  void OnBack();

  std::optional<Decimal> fixedAmount;
  PageId source{};
  Ref<TransactionMethodScroll> transactionMethodScroll = field("transactionMethodScroll");
  Ref<Object> backRow = field("backRow");
  Ref<Button> payInBackButton = field("payInBackButton");
};

}  // namespace features::payments
