#include "features/payments/widgets/PayInAmountView.h"

#include "core/market/CountryContainer.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

const Component::Known<PayInAmountView> known;

}  // namespace

void PayInAmountView::OnCreate() {
  minusBtn->Clicked.Subscribe(this, &PayInAmountView::OnMinus);
  plusBtn->Clicked.Subscribe(this, &PayInAmountView::OnPlus);
}

void PayInAmountView::Init(const Decimal& least, const Decimal& most, std::string shownCurrency) {
  min = least;
  max = most;
  currency = std::move(shownCurrency);
  SetAmount(currentAmount);
}

void PayInAmountView::SetAmount(Decimal amount) {
  bool isNew = std::exchange(currentAmount, amount) != amount;
  amountText->SetText(MoneyText(amount, currency));
  amountLook->SetLook(IsInRange() ? "text" : "error");
  minusBtn->SetInteractable(amount > min);
  plusBtn->SetInteractable(amount < max);
  if (isNew) Changed.Raise(amount);
}

int PayInAmountView::GetStepOfAmount(const Decimal& amount) {
  if (int step = CountryContainer::Current().depositStep) return step;
  return amount <= 10 ? 1 : amount <= 50 ? 5 : amount <= 100 ? 10 : 25;
}

// Changes the amount by one step up or down. If it is outside the limits, a step back leads to the nearer limit.
void PayInAmountView::Step(int way) {
  if (way > 0 && currentAmount < min) return SetAmount(min);
  if (way < 0 && currentAmount > max) return SetAmount(max);
  SetAmount(std::clamp(currentAmount + way * GetStepOfAmount(currentAmount), min, std::max(min, max)));
}

}  // namespace features::payments
