#pragma once
#include <functional>
#include <string>

#include "api/RequestInfo.h"
#include "engine/base/Event.h"
#include "play/records/FinishGameResponse.h"

namespace play {

// The requests of one game. Answers come as events: one that was played as it was read, a refusal as its text.
class IBetProxy {
 public:
  virtual ~IBetProxy() = default;

  virtual void PlayGame(Decimal bet, const Json& input, bool isFastGame, int jackpotId) = 0;  // -1: no jackpot
  virtual void RecoverGame() = 0;
  virtual void FinishGame(bool forceSendRequest, std::function<void(bool)> callback = {}) = 0;
  virtual void ResetRequestCallback() = 0;
  // The play under way is another player's: it is shown, but neither paid nor counted.
  virtual bool IsOpponents() const { return false; }
  // An opponent waits for the next play: no popup may open over the game.
  virtual bool IsAgainstTime() const { return false; }

  Event<const Json&> OnPlayGame;
  // Refused with a reason that the game shows, and hands over: what the casino says of the bet is added there.
  Event<const std::string&> OnPlayGameError;
  api::TellMore tellMore;
  Event<const std::string&> OnPlayGameRefused;  // refused with a reason that others show: the game only comes to rest
  Event<const FinishGameResponse&> OnFinishGameSuccessfully;
  Event<const std::string&> OnFinishGameFail;
  Event<const Json&> OnRecoverGame;
  Event<const std::string&> OnRecoverGameFail;
};

}  // namespace play
