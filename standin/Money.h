#pragma once
#include <cmath>
#include <string>

#include "engine/data/Json.h"

namespace standin {

// Every amount of the local casino is a whole number of the currency's smallest unit: sums come out to the cent.
using Cents = long long;

inline Cents ReadCents(const engine::Json& amount) { return std::llround(amount.Double() * 100); }

// "0.50"
inline std::string MoneyText(Cents amount) {
  std::string text = std::to_string(std::abs(amount));
  if (text.size() < 3) text.insert(0, 3 - text.size(), '0');
  text.insert(text.size() - 2, 1, '.');
  return amount < 0 ? "-" + text : text;
}

inline engine::Json MoneyNumber(Cents amount) { return engine::Json::Number(MoneyText(amount)); }

}  // namespace standin
