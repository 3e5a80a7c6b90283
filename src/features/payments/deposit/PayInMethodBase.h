#pragma once
#include "core/names/SubPageId.h"
#include "features/payments/records/TransactionsData.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// A step after the amount of a deposit. "Back" leads to the amounts, or to the ways to pay when the amount was settled.
class PayInMethodBase : public DefaultSubPage {
 public:
  void Activate(
      const Param& param) override {  // a TransactionMethod with its amount; nothing when the player comes back
    if (auto* given = param.Get<TransactionMethod>()) method = *given;
    DefaultSubPage::Activate(param);
  }
  SubPageId BackPage() const override {
    return method && method->CustomBackPageId != SubPageId::None ? method->CustomBackPageId : backPage;
  }

 protected:
  TransactionMethod method;
};

}  // namespace features::payments
