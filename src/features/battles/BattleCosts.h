#pragma once
#include <functional>

#include "features/battles/BattleData.h"

namespace features::battles {

// Why a battle can't begin: too few crystals for the stake, a play in this game that has to be finished first, or too
// little money for a single spin.
NAMED_ENUM(BlockerStartBattleViewerType, None = 0, MetaMoney = 1, StartedGame = 2, Money = 3)

const char* SentenceOf(BlockerStartBattleViewerType why);  // a term

// What a battle costs each of the two: the stake in crystals, and his half of the spins in money.
struct BattleCosts {
  Decimal stake;
  MetaCurrency currency = MetaCurrency::None;
  Decimal bet;
  int spins = 0;  // of both together

  bool operator==(const BattleCosts&) const = default;
  static BattleCosts Of(const BidData& bid);
  int OwnSpins() const { return spins / 2; }
  Decimal OfSpins() const { return bet * OwnSpins(); }
  bool HasCrystals() const;
  bool HasMoneyFor(const Decimal& sum) const;
  BlockerStartBattleViewerType Missing() const;
  // Calls `then` once `Missing` is certain: if something seems to be missing, the casino is asked first, as the player
  // may have paid in elsewhere.
  void Check(const Owner* asker, std::function<void()> then) const;
};

}  // namespace features::battles
