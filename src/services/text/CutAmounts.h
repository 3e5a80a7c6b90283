#pragma once
#include <string>

#include "engine/base/Decimal.h"

// Amounts that are written shorter than they are.
namespace services {

// On a symbol, where there is little room: "12.5K" in a market of large amounts. A game may count in thousands from
// another amount on: 123,456 is "123.45k". No symbol promises more than it pays.
std::string SymbolAmountText(const Decimal& amount, const Decimal& thousandsFrom = 0);

// Beside a symbol that wins: "2.00", and where amounts are large as on symbols.
std::string SymbolWinText(const Decimal& amount);

// What a player has, cut to the decimals that his market shows: it is never rounded up.
Decimal CutToShown(const Decimal& balance);

}  // namespace services
