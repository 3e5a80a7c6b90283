#include "services/text/CutAmounts.h"

#include "core/market/CountryContainer.h"
#include "services/text/NumberFormatHelper.h"

namespace services {

static bool AreLarge() { return CountryContainer::Current().hasLargeAmounts; }

std::string SymbolAmountText(const Decimal& amount, const Decimal& thousandsFrom) {
  if (!AreLarge() || amount < thousandsFrom) return AmountText(amount);
  return thousandsFrom > 0 ? AmountText(amount.DividedBy(1000, 2, Rounding::Floor)) + "k"
                           : NumberFormatHelper::Instance().RoundedOffFormat(amount, true);
}

std::string SymbolWinText(const Decimal& amount) {
  return AreLarge() ? SymbolAmountText(amount) : NumberFormatHelper::Instance().GetCurrencyOptionalF2(amount);
}

Decimal CutToShown(const Decimal& balance) {
  return balance.Rounded(NumberFormatHelper::Instance().FloatOptionalPartSize(), Rounding::Floor);
}

}  // namespace services
