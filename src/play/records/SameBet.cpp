#include "play/records/SameBet.h"

#include "play/records/Bet.h"

namespace play {

Decimal BetOf(const std::vector<Bet>& bets, Decimal paid, const Json& input) {
  auto costs = [&](const Bet& bet, std::optional<int> bonus) {
    if (!bet.bonusBet) return false;
    for (const auto& [kind, price] : bet.bonusBet->prices)
      if ((!bonus || kind == *bonus) && IsSameBet(price, paid)) return true;
    return !bonus && bet.bonusBet->price > 0 && IsSameBet(bet.bonusBet->price, paid);
  };
  const int chosen = ReadWhole<int>(input, 0);
  auto found = std::ranges::find_if(bets, [&](const Bet& bet) { return costs(bet, chosen); });
  if (found == bets.end())
    found = std::ranges::find_if(bets, [&](const Bet& bet) { return IsSameBet(bet.amount, paid); });
  if (found == bets.end()) found = std::ranges::find_if(bets, [&](const Bet& bet) { return costs(bet, {}); });
  return found == bets.end() ? 0 : found->amount;
}

}  // namespace play
