#pragma once
#include "engine/base/Decimal.h"

// Amounts that are written shorter than they are.
namespace services {

// On a symbol, where there is little room: "12.5K" in a market of large amounts.
std::string SymbolAmountText(const Decimal& amount);

// What a player has, cut to the decimals that his market shows: it is never rounded up.
Decimal CutToShown(const Decimal& balance);

}  // namespace services
