#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/data/Field.h"

namespace play {

// What buying a bonus costs at one bet.
struct BonusBet {
  Decimal amount = field("amount");
  Decimal price = field("price", -1.0);
  std::map<int, Decimal> prices = field("prices");
  std::map<int, bool> enabled = field("enabled");
};

// One entry of a game's list of bets.
struct Bet {
  Decimal amount = field("amount");
  Json coeffs = raw("coeffs");  // the pay table at this bet, as the game's own model reads it
  int id = field("id");
  std::optional<BonusBet> bonusBet;
};

std::vector<Bet> ByAmount(const std::vector<Bet>& bets);  // equal ones keep their order

}  // namespace play
