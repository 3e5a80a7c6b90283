#pragma once
#include <functional>
#include <string>

#include "api/RequestInfo.h"
#include "engine/base/Event.h"
#include "play/records/FinishGameResponse.h"

namespace play {

// Sends the requests of one game. Answers come as events: a successful one as JSON, a refusal as its text.
class IBetProxy {
 public:
  virtual ~IBetProxy() = default;

  virtual void PlayGame(Decimal bet, const Json& input, bool isFastGame, int jackpotId) = 0;  // -1: no jackpot
  virtual void RecoverGame() = 0;
  virtual void FinishGame(bool forceSendRequest, std::function<void(bool)> callback = {}) = 0;
  // Whether the running play is another player's. It is shown, but not paid or counted.
  virtual bool IsOpponents() const { return false; }
  // Whether an opponent waits for the next play. No popup may open over the game then.
  virtual bool IsAgainstTime() const { return false; }

  Event<const Json&> PlayAnswered;
  // Raised when a play was refused and the game has to show the reason.
  Event<const std::string&> PlayFailed;
  api::TellMore tellMore;
  Event<const std::string&> PlayRefused;  // the same if others show the reason: the game only comes to rest
  // Raised before `PlayRefused` if the free spin was played on another device: the game has none left.
  Event<> FreeSpinsOver;
  Event<const FinishGameResponse&> FinishAnswered;
  Event<const std::string&> FinishFailed;
  Event<const Json&> GameRecovered;
  Event<const std::string&> RecoverFailed;
};

}  // namespace play
