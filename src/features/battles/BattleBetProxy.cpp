/*
 * Lets a game run its usual round whether or not the casino is asked. PlayGame takes a waiting
 * replay from the battle and answers with it, or else passes the spin on to BetGameProxy. It
 * records the choice in isReplay, by which FinishGame ends the round the same way.
 */
#include "features/battles/BattleBetProxy.h"

#include "api/requests/GameRequests.h"
#include "engine/motion/Tween.h"

namespace features::battles {
namespace {
constexpr float spinTime = 2;  // seconds that the reels turn before the opponent's result arrives
}

void BattleBetProxy::PlayGame(Decimal bet, const Json& input, bool isFastGame, int jackpotId) {
  auto replay = battle ? battle->TakeReplay() : std::nullopt;
  isReplay = replay.has_value();
  if (replay) {
    CallLater(this, spinTime, [this, answer = *replay] { PlayAnswered.Raise(answer); });
    return;
  }
  if (battle) battle->OnOwnSpin();
  BetGameProxy::PlayGame(bet, input, isFastGame, jackpotId);
}

Request BattleBetProxy::MakePlay(Decimal bet, const Json& input, int) const {
  // Without a battle the request carries the number 0.
  long long id = battle ? battle->Battle().Id : 0;
  return GameRequests::PlayGame(bet, id, input, urls.playRequestUrl);
}

void BattleBetProxy::FinishGame(bool forceSendRequest, std::function<void(bool)> callback) {
  if (!isReplay || forceSendRequest) return BetGameProxy::FinishGame(forceSendRequest, std::move(callback));
  // In this frame the game hasn't come to rest yet.
  World::Current().Later(WhileAlive(this, [this, callback = std::move(callback)] {
    // The game hears of the finish before the battle does, and the battle is checked only now, as
    // it may have ended since the call.
    if (callback) callback(true);
    FinishAnswered.Raise(Default<FinishGameResponse>());
    if (battle) battle->OnReplayFinished();
  }));
}

}  // namespace features::battles
