#include "play/rules/RulesWinTextField.h"

#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"
#include "services/text/MoneyText.h"

namespace play {
namespace {
const Component::Known<RulesWinTextField> plain;
const Component::Known<RulesWinExtendedTextField> extended;

// Writes the currency smaller than the amount, so that both fit into a narrow place.
std::string WithSmallCurrency(const std::string& money) {
  constexpr std::string_view gap = "\u00A0";
  size_t end = money.rfind(gap);
  if (end == money.npos) return money;
  return money.substr(0, end + gap.size()) + "<size=80%>" + money.substr(end + gap.size()) + "</size>";
}

}  // namespace

RulesWinTextField::RulesWinTextField() = default;

void RulesWinTextField::OnCreate() {
  presenter = GetInParents<RulesBetPagePresenter>();
  if (!presenter) return;
  presenter->BetChanged.Subscribe(this, &RulesWinTextField::ChangeValue);
  // The page of the rules was opened after the bet had been set.
  if (presenter->Model()) ChangeValue(presenter->Model()->Bet());
}

Decimal RulesWinTextField::Win(int atColumn, int atRow) const {
  return presenter ? presenter->GetWinValue(Column(atColumn), atRow) : 0;
}

void RulesWinTextField::Show(const std::string& text) {
  if (textField) textField->SetText(text);
}

void RulesWinTextField::ChangeValue(Decimal) { Show(MoneyText(Win())); }

void RulesWinExtendedTextField::ChangeValue(Decimal) {
  Show(prefix + WithSmallCurrency(MoneyText(Win() * multiplier)));
}

}  // namespace play
