/*
 * Keeps the bet by value and looks up its place in the list anew for each step, so both ways of
 * changing it end in one clamped move.
 */
#include "play/rules/RulesBetPageModel.h"

namespace play {

RulesBetPageModel::RulesBetPageModel(GameName name, Decimal defaultBet, const std::vector<play::Bet>& list)
    : bet(defaultBet), gameModel(RulesBetPageModelGamesMap::GetModel(name)) {
  for (const play::Bet& one : list) {
    bets.push_back(one.amount);
    gameModel->Parse(one.amount, one.coeffs);
  }
}

int RulesBetPageModel::Position() const {
  auto found = std::ranges::find(bets, bet);
  return found == bets.end() ? -1 : static_cast<int>(found - bets.begin());
}

bool RulesBetPageModel::ChangeBet(Decimal newBet) {
  bet = newBet;
  return ChangeTo(Position());
}

bool RulesBetPageModel::ChangeTo(int index) {
  if (bets.empty()) return false;
  // With three bets, index 3 becomes 2 and -1 becomes 0: the bet is set either way, but the result
  // is false.
  int inside = std::clamp(index, 0, static_cast<int>(bets.size()) - 1);
  bet = bets[inside];
  return inside == index;
}

}  // namespace play
