#pragma once
#include <functional>

#include "features/battles/BattleController.h"
#include "play/BetGameProxy.h"

namespace features::battles {

// The requests of the slot in which a battle is played. The player's spins carry the battle's number; the opponent's
// come from the casino's record, and nothing is sent for them.
class BattleBetProxy : public BetGameProxy {
 public:
  BattleBetProxy(GameName name, BattleController* battle) : BetGameProxy(name), battle(battle) {}

  void PlayGame(Decimal bet, const Json& input, bool isFastGame, int jackpotId) override;
  void FinishGame(bool forceSendRequest, std::function<void(bool)> callback) override;
  bool IsOpponents() const override { return isReplay; }
  bool IsAgainstTime() const override { return battle; }

 protected:
  Request MakePlay(Decimal bet, const Json& input, int jackpotId) const override;

 private:
  Ref<BattleController> battle;
  bool isReplay = false;  // the round under way: whose turn it is may change before its end
};

}  // namespace features::battles
