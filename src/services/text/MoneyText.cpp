#include "services/text/MoneyText.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"

namespace services {

std::string MoneyText(const Decimal& amount, const std::string& currency) {
  std::string sum = AmountText(amount);
  return currency.empty() ? Format(Term("SumWithCurrency"), sum) : sum + "\u00A0" + currency;
}

}  // namespace services
