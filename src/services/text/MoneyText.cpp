#include "services/text/MoneyText.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"

namespace services {

std::string MoneyText(const Amount& amount) { return Format(Term("SumWithCurrency"), AmountText(amount)); }

}  // namespace services
