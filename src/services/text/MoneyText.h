#pragma once
#include <string>

#include "services/text/NumberFormatHelper.h"

namespace services {

// "12.50 BYN": an amount where money moves, is at stake or is promised, and no picture says what it is. Without a
// currency of its own (a way to pay may have one) it is the market's.
std::string MoneyText(const Decimal& amount, const std::string& currency = {});
std::string MarketCurrency();  // "BYN" alone, where the amount stands in a text of its own

}  // namespace services
