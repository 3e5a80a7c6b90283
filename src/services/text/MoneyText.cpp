#include "services/text/MoneyText.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace services {

std::string MoneyText(const Decimal& amount, const std::string& currency) {
  std::string sum = AmountText(amount);
  return currency.empty() ? Format(Term("CurrencyAndSum"), sum) : sum + "\u00A0" + currency;
}

std::string MarketCurrency() { return Trim(Format(Term("CurrencyAndSum"), "")); }

}  // namespace services
