#pragma once
#include "core/names/SubPageId.h"
#include "features/payments/records/TransactionsData.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// A step after the amount of a deposit. "Back" leads to the amounts, or to the ways to pay when the amount was settled.
class PayInMethodBase : public DefaultSubPage {
 public:
  // A TransactionMethod with its amount; nothing when the player comes back.
  void Activate(const Param& param) override {
    if (auto* given = param.Get<TransactionMethod>()) {
      method = *given;
      isAwaited = false;
    }
    DefaultSubPage::Activate(param);
  }
  // Whether it says that his payment is awaited: he has been at his bank, or in the app of his wallet. Until the money
  // comes nothing else says so.
  virtual void ShowAwaited(bool on) { isAwaited = on; }
  bool IsAwaited() const { return isAwaited; }
  // Whether he can pay as soon as he sees this page, as by a code to scan. Then his books are watched while it is open.
  // Otherwise the page begins to watch them itself: `PayInTransactionProxy::Watch`.
  virtual bool IsWatched() const { return true; }
  SubPageId BackPage() const override {
    return method && method->CustomBackPageId != SubPageId::None ? method->CustomBackPageId : backPage;
  }

 protected:
  TransactionMethod method;

 private:
  bool isAwaited = false;
};

}  // namespace features::payments
