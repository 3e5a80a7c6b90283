#include "play/records/RunningTotal.h"

#include <algorithm>
#include <utility>

namespace play {

Decimal RunningTotal::Add(const Spin& spin, std::optional<Decimal> before) {
  if (!before) *this = {};
  else if (!opening) opening = before;
  paid += spin.prize;
  const Decimal had = before.value_or(0);
  // This spin's amounts and the two sums may each be off by a cent.
  const Decimal rounding = Decimal(spin.amounts + 2).DividedBy(100, 2);
  if (before && !leftOut && spin.sum > 0) leftOut = spin.sum + rounding < had + spin.own ? *opening : 0;
  const Decimal sum = spin.sum > 0 ? spin.sum + LeftOut() : 0;
  const bool isPaid = LeftOut() > 0 && sum <= paid + rounding;  // and that is exact
  return std::max({had, paid, isPaid ? 0 : sum});
}

Json RunningTotal::Written() const {
  Json all = Json::Object({{"paid", paid}});
  if (opening) all.Set("opening", *opening);
  if (leftOut) all.Set("leftOut", *leftOut);
  return all;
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

}  // namespace play
