#pragma once
#include "services/text/NumberFormatHelper.h"

namespace services {

// "12.50 BYN": an amount where money moves, is at stake or is promised, and no picture says what it is.
std::string MoneyText(const Amount& amount);

}  // namespace services
