#pragma once
#include <functional>

#include "features/battles/BattleSteps.h"
#include "play/BetGameProxy.h"

namespace features::battles {

// The requests of the game in which a battle is played. The player's spins are sent with the battle's number. For the
// opponent's spins nothing is sent: the game gets the casino's record of them as if it were an answer.
class BattleBetProxy : public BetGameProxy {
 public:
  BattleBetProxy(GameName name, BattleSteps* battle) : BetGameProxy(name), battle(battle) {}

  void PlayGame(Decimal bet, const Json& input, bool isFastGame, int jackpotId) override;
  void FinishGame(bool forceSendRequest, std::function<void(bool)> callback) override;
  bool IsOpponents() const override { return isReplay; }
  bool IsAgainstTime() const override { return true; }

 protected:
  Request MakePlay(Decimal bet, const Json& input, int jackpotId) const override;

 private:
  Ref<BattleSteps> battle;  // nothing once the battle is over
  bool isReplay = false;    // the present round shows a spin of the opponent; his turn may be over before it ends
};

}  // namespace features::battles
