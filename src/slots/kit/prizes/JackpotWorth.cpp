#include "slots/kit/prizes/JackpotWorth.h"

#include "engine/base/Lists.h"

namespace slots {

// Free spins may be listed among the jackpots, too. They pay nothing there, and count as none.
std::string JackpotWorth::In(const std::string& prize) const {
  std::string name = prize.substr(0, prize.find_first_of("+*|"));
  return prizes && prizes->IsJackpot(name) && prizes->Worth(name, 1) > 0 ? name : "";
}

Decimal JackpotWorth::Of(const std::string& prize) const {
  if (!prizes) return 0;
  const Decimal worth = prizes->Worth(prize, bet);
  const std::string jackpot = In(prize);
  if (jackpot.empty()) return worth;
  const auto own = known.find(jackpot);
  const Decimal collected = worth - prizes->Worth(jackpot, bet);
  return std::max<Decimal>(0, collected + (own == known.end() ? 0 : own->second));
}

Worth JackpotWorth::WorkOut(std::vector<PrizePay>& pays, const std::vector<std::string>& board, Decimal total,
                            int fullBoards) {
  struct Named {
    std::string jackpot;
    Decimal ours, collected;  // what it pays by our own table; the money that the jackpot has collected
  };
  std::vector<Named> named;
  std::vector<Worth> all;
  for (const PrizePay& one : pays) {
    const std::string prize = one.prize.empty() ? At(board, one.cell) : one.prize;
    Named& own = named.emplace_back(Named{.jackpot = In(prize)});
    if (!own.jackpot.empty()) {
      own.ours = prizes->Worth(own.jackpot, bet);
      own.collected = prizes->Worth(prize, bet) - own.ours;
    }
    if (auto found = known.find(own.jackpot); found != known.end() && !one.isTold)
      all.push_back({found->second + own.collected});
    else all.push_back({one.amount, one.isTold ? 0 : std::min(one.amount, own.ours)});
  }
  const std::vector<Worth> before = all;
  const Decimal full = prizes->Worth("GRAND", bet) * fullBoards;
  if (fullBoards > 0) all.push_back({full, full});
  if (total > 0) all = ShareOut(total, std::move(all));
  Decimal together = total;
  for (size_t i = 0; i < pays.size(); ++i) {
    PrizePay& one = pays[i];
    one.isGuess = all[i].guessed > 0;
    one.amount = one.isGuess ? before[i].sum - before[i].guessed : all[i].sum;
    together = std::max<Decimal>(0, together - one.amount);
    if (!named[i].jackpot.empty() && one.amount > 0 && !one.isGuess)
      known.emplace(named[i].jackpot, one.amount - named[i].collected);
  }
  if (fullBoards > 0) return {together, all.back().guessed};
  SortBy(pays, &PrizePay::isGuess);
  if (!pays.empty() && pays.back().isGuess) pays.back().amount += together;
  return {};
}

}  // namespace slots
