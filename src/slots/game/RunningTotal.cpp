#include "slots/game/RunningTotal.h"

#include <algorithm>
#include <utility>

namespace slots {

Decimal RunningTotal::Add(const Spin& spin, std::optional<Decimal> hadWon) {
  if (!hadWon) *this = {};
  const Decimal before = hadWon.value_or(0);
  const Decimal paid = paysLater ? std::max<Decimal>(0, spin.prize - before) : spin.prize;
  if (before > 0 && spin.sum > 0 && BeginsAnew(spin, before, paid)) leftOut = before;
  else if (hadWon && !leftOut && (before <= 0 || spin.sum > 0)) leftOut = 0;
  Decimal won = spin.sum + LeftOut();
  // Where a sum lacks, or lacks what was paid, the prize counts.
  const bool isWhole = spin.sum > 0 && (won - before >= paid || (spin.own > 0 && won - before >= spin.own));
  if (!isWhole) won = before + paid;
  if (paysLater) won = std::max(won, spin.prize);
  paysLater |= spin.prize <= 0 && won > before;
  return won;
}

// Whether the sum leaves out what the series had won before: then it falls, or grows by less than this spin has won.
bool RunningTotal::BeginsAnew(const Spin& spin, Decimal before, Decimal paid) const {
  const Decimal more = spin.sum + LeftOut() - before;
  if (more < 0 || leftOut) return more < 0;
  return more < spin.atLeast || (spin.own <= 0 && spin.sum == paid);
}

std::vector<Decimal> RunningTotal::PrizesOf(const std::vector<Decimal>& sums, Decimal prize) {
  const Decimal leftOut = sums.size() > 1 && sums.front() + sums.back() == prize ? sums.front() : 0;
  std::vector<Decimal> prizes(sums.size());
  Decimal left = prize, before;
  if (sums.back() + leftOut == prize)
    for (size_t i = 0; i < sums.size(); ++i) {
      const Decimal won = std::max(before, sums[i] + (i > 0 ? leftOut : 0));
      left -= prizes[i] = std::min(won - std::exchange(before, won), left);
    }
  prizes.back() += left;
  return prizes;
}

}  // namespace slots
