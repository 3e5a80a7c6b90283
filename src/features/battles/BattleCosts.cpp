#include "features/battles/BattleCosts.h"

#include "api/BalanceSync.h"
#include "core/ControllersManager.h"
#include "features/wallet/MetaMoneyController.h"
#include "models/AllMoney.h"

namespace features::battles {

using enum BlockerStartBattleViewerType;

const char* SentenceOf(BlockerStartBattleViewerType why) {
  return why == StartedGame ? "Battles_Feature_78" : why == Money ? "Battles_NoMoney" : "Battles_Feature_26";
}

BattleCosts BattleCosts::Of(const BidData& bid) {
  return {bid.Config.Stake(), bid.Config.Price.Currency, bid.Bet, bid.Spins};
}

bool BattleCosts::HasCrystals() const {
  auto* money = GetController<wallet::MetaMoneyController>();
  return !money || money->HaveEnoughMoney(currency, stake);
}

bool BattleCosts::HasMoneyFor(const Decimal& sum) const { return models::AllMoney().Rounded(2) >= sum; }

BlockerStartBattleViewerType BattleCosts::Missing() const {
  return !HasCrystals() ? MetaMoney : !HasMoneyFor(bet) ? Money : None;
}

void BattleCosts::Check(const Owner* asker, std::function<void()> then) const {
  if (Missing() == None) then();
  else SyncBalance(WhileAlive(asker, std::move(then)));
}

}  // namespace features::battles
