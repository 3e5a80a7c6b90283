#include "play/panel/BetChoice.h"

#include "play/records/SameBet.h"

namespace play {

void BetChoice::Init(Decimal newDefault, const std::vector<play::Bet>& newBets) {
  defaultBet = newDefault;
  bets = baseBets = ByAmount(newBets);
}

void BetChoice::KeepBet(bool toDefault) {
  if (UpdateCurrentBetIndex() && !toDefault) return;
  paid = defaultBet;
  UpdateCurrentBetIndex();
}

void BetChoice::Recall(Decimal his) {
  paid = his;
  own.reset();
}

void BetChoice::UpdateBets(std::vector<play::Bet> newBets, Decimal betMultiplier) {
  bets = std::move(newBets);
  multiplier = betMultiplier > 0 ? betMultiplier : 1;
}

Decimal BetChoice::StakeOf(Decimal shown) const {
  if (bets.empty()) return shown;
  auto above = std::ranges::find_if(bets, [&](const play::Bet& one) {
    const Decimal bet = ShownBet(one.amount);
    return bet > shown && !IsSameBet(bet, shown);
  });
  return above == bets.begin() ? above->amount : std::prev(above)->amount;
}

Decimal BetChoice::HighestFor(Decimal money) const {
  Decimal highest = 0;
  for (const play::Bet& one : bets)
    if (one.amount <= money) highest = std::max(highest, ShownBet(one.amount));
  return highest;
}

Decimal BetChoice::AtLeast(const std::vector<play::Bet>& bets, Decimal wanted) {
  const auto sorted = ByAmount(bets);
  auto found = std::ranges::find_if(sorted, [&](const play::Bet& one) { return one.amount >= wanted; });
  return found != sorted.end() ? found->amount : sorted.empty() ? Decimal() : sorted.back().amount;
}

int BetChoice::Find(Decimal amount) const {
  auto found = std::ranges::find_if(bets, [&](const play::Bet& one) { return IsSameBet(one.amount, amount); });
  return found == bets.end() ? -1 : static_cast<int>(found - bets.begin());
}

bool BetChoice::UpdateCurrentBetIndex() {
  const int found = Find(Bet());
  if (found >= 0) index = found;
  return found >= 0;
}

bool BetChoice::HasNext(int by) const {
  return baseBets.size() > 1 && (by < 0 ? index > 0 : index < static_cast<int>(bets.size()) - 1);
}

bool BetChoice::Choose() {
  if (bets.empty()) return false;
  index = std::clamp(index, 0, static_cast<int>(bets.size()) - 1);
  paid = bets[index].amount;
  if (own) own = std::min(*own, Bet());
  return true;
}

}  // namespace play
