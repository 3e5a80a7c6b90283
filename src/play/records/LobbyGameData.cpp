#include "play/records/LobbyGameData.h"

#include "core/Amounts.h"

namespace play {
namespace {
auto Of(Decimal amount) {
  return [=](const auto& bet) { return IsNear(bet.amount, amount, 0.0001); };
}
}  // namespace

std::vector<Bet> LobbyGameData::WithBonusBets(std::vector<Bet> bets, const std::vector<BonusBet>& bonusBets) {
  for (Bet& bet : bets)
    if (auto found = std::ranges::find_if(bonusBets, Of(bet.amount)); found != bonusBets.end()) bet.bonusBet = *found;
  for (Bet& bet : bets)  // if the casino sends a single price, it counts for every bonus
    for (auto [input, sells] : bet.bonusBet ? bet.bonusBet->enabled : std::map<int, bool>())
      if (sells && bet.bonusBet->price >= 0) bet.bonusBet->prices.try_emplace(input, bet.bonusBet->price);
  return bets;
}

Decimal LobbyGameData::AmongBets(Decimal amount, const std::vector<Bet>& bets) {
  if (bets.empty()) return amount;
  if (auto found = std::ranges::find_if(bets, Of(amount)); found != bets.end()) return found->amount;
  if (amount > 0) MQLogger::LogError("Default bet (" + Json(amount).Text() + ") indicates a non-existent bet ");
  return std::ranges::min(bets, {}, &Bet::amount).amount;
}

}  // namespace play
