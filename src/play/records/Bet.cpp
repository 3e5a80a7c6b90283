#include "play/records/Bet.h"

namespace play {

std::vector<Bet> ByAmount(const std::vector<Bet>& bets) {
  std::vector<Bet> sorted;
  for (const Bet& bet : bets) sorted.insert(std::ranges::upper_bound(sorted, bet.amount, {}, &Bet::amount), bet);
  return sorted;
}

}  // namespace play
