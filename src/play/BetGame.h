#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "play/IBetProxy.h"
#include "play/panel/AutomaticSpins.h"
#include "play/records/FinishGameResponse.h"

namespace play {

class AutoSpinsController;
class BetProxyController;
class GamePage;
class IDemoGamesLimitController;
class ITurboGameManager;

// The base of every game that takes a bet, on the root object of the game. It connects the game with its requests,
// knows whether a play is under way, counts the spins of a demo player and tells the page what happens.
class BetGame : public Component {
 public:
  // `allowStart` switches the page's play button.
  virtual void Init(GameName name, std::function<void(bool)> allowStart, GamePage* page);
  virtual void Play(Decimal bet);
  virtual void Stop() {}
  virtual void Recover(const Json& response) {}
  void UseFastAnimation(bool on) { isFastGameAnimation = on; }
  virtual void CloseGame();
  bool IsPlaying() const { return isPlaying; }

  virtual bool IsBusy() const { return isPlaying; }
  bool IsOpponents() const { return isOpponents; }
  virtual bool IsFSNow() const { return false; }  // whether free spins are left
  // Whether he has paid for the round that runs. What it brings isn't told before its end, not even free spins.
  bool IsPaidRound() const { return isPlaying && !wasWon; }
  virtual void SetJackpotId(int id) {}  // the jackpot draw in which this game's bets take part
  void SetPlaying(bool on);
  GameName Name() const { return gameName; }
  static void TellUnfinished(const std::string& response);  // tells the player that the casino doesn't end the round
  void OnRefusalTold(api::TellMore more) const {            // call it when the player was told that a play was refused
    if (proxy) proxy->tellMore = std::move(more);
  }
  void ReplayGame();
  void SetReplayGameState(bool on);
  void SetReplayResult(const Json& output);

  Event<bool> BusyChanged;
  Event<> GameReset;

  struct Finished {
    bool isWin = false;
    int matches = 0, maxMatches = 0;
    Decimal winAmount = 0;
    Decimal bet = 0;
    bool isFs = false;  // whether free spins are left
  };
  Event<const Finished&> RoundShown;
  Event<> ReadyToPlay;
  Event<> PlaySent;                       // raised when a play was sent, before its answer
  Event<const std::string&> PlayFailed;   // with the answer's text; the game is at rest again
  Event<const Json&, bool> PlayAnswered;  // with the answer, and whether the player wants fast animations
  Event<const FinishGameResponse&> FinishAnswered;
  Event<Decimal, float, bool> WinChanged;  // with the win, a delay, and whether it changes without counting
  Event<bool> ForceStopConditionChanged;
  Event<> ShowDemoPopUp;
  Event<> FreeSpinsOver;  // raised when those that were left have been played on another device
  Event<AutomaticSpins::Reason> AutoSpinsChanged;  // they end, and why
  Event<> FinishRequestStarted;
  Event<> StartRequestStarted;
  Event<bool> AnswerAwaited;  // with true when a request was sent; with false when its answer is there, or won't come
  Event<bool> ReplayGameChanged;
  Event<const Json&> ReplayResult;
  virtual void ResetBetGame() = 0;

 protected:
  virtual void OnFinishAnswered(const FinishGameResponse& response);
  virtual void OnPlayAnswered(const Json& response);
  virtual void OnFreeSpinsOver() { FreeSpinsOver.Raise(); }
  // Called when there will be no result. The game has to come to rest without a finish request, and to offer play
  // again.
  virtual void ComeToRest() { OfferPlay(); }
  virtual void OfferPlay();
  virtual bool IsWon() const { return false; }  // whether the next play was won by another one, as free spins are
  // The player has signed in or out while the game is open. A round that the former player had started must not bet the
  // new one's money.
  virtual void OnPlayerChanged(bool isDemo);
  void TellSeen(const FinishGameResponse& response) const;  // the player has seen what he won

  void PlayGameRequest(Decimal bet, const Json& input, int jackpotId);
  void FinishGameRequest();
  void RefusePlay();
  void OnReadyToPlay();
  void AllowStart(bool on) const;

  std::shared_ptr<IBetProxy> proxy;  // for the next request
  Ref<ITurboGameManager> turboGameManager;
  Ref<IDemoGamesLimitController> demoLimitController;
  GameName gameName = noGame;
  bool isPlayAvailable = true;  // false: `Play` has refused and offered play again; the game must not send a request
  bool isPlaying = false;       // `SetPlaying` also tells the others
  bool isFastGameAnimation = false;
  bool isReplay = false;
  bool isOpponents = false;  // the running round is another player's: it is shown, but not paid
  bool isAnswered = false;   // the result of this play has arrived
  int Visit() const { return visits; }

 private:
  void Bind(std::shared_ptr<IBetProxy> next);
  void Listen(IBetProxy& requests, bool on);
  void Unbind();
  void ForgetFormerProxies();
  void SwitchProxy();
  void OnPlayFailed(const std::string& response);
  void OnPlayRefused(const std::string&) { RefusePlay(); }
  void OnFinishFailed(const std::string& response);

  int demoCount = field("demoCount", 0);  // after so many demo plays `ShowDemoPopUp` is called; 0: never
  std::function<void(bool)> allowStart;
  Ref<BetProxyController> betProxyController;
  // Proxies that were replaced during this round. Some of their answers may still come.
  std::vector<std::shared_ptr<IBetProxy>> formerProxies;
  int visits = 0;  // counts how often the game was opened: answers to an earlier visit are ignored
  int gameCount = 0;
  long long player = -1;  // the player who has started the round
  bool wasWon = false;    // and whether another one had won it
};

}  // namespace play
