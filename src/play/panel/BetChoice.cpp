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

void BetChoice::UpdateBets(std::vector<play::Bet> newBets, Decimal betMultiplier) {
  bets = std::move(newBets);
  multiplier = betMultiplier > 0 ? betMultiplier : 1;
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
  return true;
}

}  // namespace play
