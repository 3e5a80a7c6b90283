#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"
#include "services/theme/Themed.h"

namespace features::payments {

// An amount between two limits, with a button for less and one for more.
class PayInAmountView : public Component {
 public:
  void OnCreate() override;
  void Init(const Decimal& least, const Decimal& most, std::string shownCurrency);
  void SetAmount(Decimal amount);
  const Decimal& CurrentAmount() const { return currentAmount; }
  bool IsInRange() const { return currentAmount >= min && currentAmount <= max; }
  Event<Decimal> Changed;

  static int GetStepOfAmount(const Decimal& amount);

 private:
  void OnPlus() { Step(1); }
  void OnMinus() { Step(-1); }
  void Step(int way);

  Decimal min, max, currentAmount;
  std::string currency;
  Ref<Text> amountText = field("amountText");
  Ref<Themed> amountLook = field("amountLook");
  Ref<Button> minusBtn = field("minusBtn"), plusBtn = field("plusBtn");
};

}  // namespace features::payments
