#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"
#include "services/theme/Themed.h"

namespace features::payments {

// An amount between two limits, with a button for less and one for more. Data: "amountText", "amountLook", "minusBtn",
// "plusBtn".
class PurchaseAmountView : public Component {
 public:
  void OnCreate() override;
  void Init(double least, double most, std::string shownCurrency);
  void SetAmount(double amount);
  double CurrentAmount() const { return currentAmount; }
  bool IsInRange() const { return currentAmount >= min && currentAmount <= max; }
  Event<double> Changed;

  static double GetStepOfAmount(double amount);

 private:
  void OnPlus() { Step(1); }
  void OnMinus() { Step(-1); }
  void Step(int way);

  double min = 0, max = 0, currentAmount = 0;
  std::string currency;
  Ref<Text> amountText = field("amountText");
  Ref<Themed> amountLook = field("amountLook");
  Ref<Button> minusBtn = field("minusBtn"), plusBtn = field("plusBtn");
};

}  // namespace features::payments
