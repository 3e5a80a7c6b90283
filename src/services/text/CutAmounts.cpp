#include "services/text/CutAmounts.h"

#include "core/CountryContainer.h"
#include "services/text/NumberFormatHelper.h"

namespace services {

std::string SymbolAmountText(const Decimal& amount) {
  bool isLong = CountryContainer::Current().country == Country::Nigeria;
  return isLong ? NumberFormatHelper::Instance().RoundedOffFormat(amount, true) : AmountText(amount);
}

Decimal CutToShown(const Decimal& balance) {
  return balance.Rounded(NumberFormatHelper::Instance().FloatOptionalPartSize(), Rounding::Floor);
}

}  // namespace services
