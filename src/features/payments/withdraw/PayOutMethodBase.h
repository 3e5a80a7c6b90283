#pragma once
#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "features/payments/records/TransactionsData.h"
#include "features/payments/withdraw/Withdrawable.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// A step of a withdrawal. It knows the way that the player chose, and says what to ask the casino for.
class PayOutMethodBase : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;  // a TransactionMethod; nothing when the player comes back to it
  const TransactionMethod& MethodData() const { return methodData; }
  void LimitTo(const Withdrawable& now) {
    withdrawable = now;
    ShowBalance();
  }
  virtual void OnTerms() {}      // the casino has changed those of this way
  virtual void OnWrongCode() {}  // the casino refused the code that was sent with an order
  virtual void Forget() {}       // what he has typed: this withdrawal was ordered, or he has left
  Event<const Json&> TransactionStarted;
  // When the player has gone back to an earlier step of this method: an order that hasn't been sent yet is dropped.
  Event<> SteppedBack;

 protected:
  // What the casino says of this way.
  virtual std::string Terms() const { return methodData->View.CommissionText.Text(); }
  virtual void ShowBalance();           // says how much of it will be left
  void TryStartTransaction(Json data);  // adds the way and the amount
  TransactionMethod methodData;
  Withdrawable withdrawable;

 private:
  std::vector<Ref<Text>> sumTexts = field("sumTexts");    // what he takes out; the amount's own step has none
  std::vector<Ref<Text>> restTexts = field("restTexts");  // what it costs, and what stays
};

}  // namespace features::payments
