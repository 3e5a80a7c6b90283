#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "play/IBetProxy.h"
#include "play/records/FinishGameResponse.h"

namespace play {

class AutoSpinsController;
class BetProxyController;
class GameElementList;
class GamePage;
class IDemoGamesLimitController;
class ITurboGameManager;

// The base of every game that takes a bet, on the root object of the game. It connects the game with its requests,
// knows whether a play is under way, counts the spins of a demo player and tells the page what happens.
class BetGame : public Component {
 public:
  // `allowStart` switches the page's play button.
  virtual void Init(GameName name, std::function<void(bool)> allowStart, const GameElementList* elements,
                    GamePage* page);
  virtual void Play(Decimal bet);
  virtual void Stop() {}
  virtual void Recover(const Json& response) {}
  void UseFastAnimation(bool on) { isFastGameAnimation = on; }
  virtual void CloseGame();
  bool IsPlaying() const { return isPlaying; }

  virtual bool IsBusy() const { return isPlaying; }
  virtual bool WaitsWhenLeft() const { return IsBusy(); }  // its play, at the casino, if the player leaves now
  bool IsOpponents() const { return isOpponents; }
  virtual bool IsFSNow() const { return false; }  // free spins remain
  virtual void SetJackpotId(int id) {}            // of the draw that this game's bets take part in
  void SetPlaying(bool on);
  GameName Name() const { return gameName; }
  static void ShowErrorPopUp(const std::string& text, bool isLobby);  // closing it leads there
  static void TellUnfinished(const std::string& response);            // a round that the casino won't end
  void OnRefusalTold(api::TellMore more) const {                      // to the player
    if (proxy) proxy->tellMore = std::move(more);
  }
  void ReplayGame();
  void SetReplayGameState(bool on);
  void SetReplayResult(const Json& output);

  Event<bool> BusyChanged;
  Event<> GameReseted;

  struct Finished {
    bool isWin = false;
    int matches = 0, maxMatches = 0;
    Decimal winAmount = 0;
    Decimal bet = 0;
    bool isFs = false;  // free spins remain
  };
  Event<const Finished&> GameAnimationFinished;
  Event<> ReadyToPlay;
  Event<> GamePlayed;                             // it was asked for, and is still to be answered
  Event<const std::string&> GamePlayError;        // with the answer's text; the game is at rest again
  Event<const Json&, bool> GameGetResultSuccess;  // and whether fast animation was asked for
  Event<const Json&> GameRecoverySuccess;
  Event<const std::string&> GameRecoveryFail;
  Event<const FinishGameResponse&> GameFinishedSuccess;
  Event<Decimal, float, bool> GameScoreChanged;  // score, delay, at once
  Event<bool> ForceStopConditionChanged;
  Event<Decimal> ShowDemoPopUp;
  Event<int, Decimal, bool> AutoSpinsChanged;  // how many, bet, free spins
  Event<> FinishRequestStarted;
  Event<> StartRequestStarted;
  Event<bool> AnswerAwaited;  // false: it is here, or none will come
  Event<bool> ReplayGameChanged;
  Event<const Json&> ReplayResult;
  virtual void ResetBetGame() = 0;

 protected:
  virtual void OnRecoverGameLoaded(const Json& response) = 0;
  virtual void OnGameFailFinished(const std::string& failResponse) = 0;
  virtual void OnGameFinished(const FinishGameResponse& response);
  virtual void OnGameGetResultSuccess(const Json& response);
  // There will be no result. The game comes to rest without a finish request and then offers play again.
  virtual void OnPlayRefused() { OfferPlay(); }
  virtual void OfferPlay();
  virtual bool IsWon() const { return false; }  // the next play: a spin that another one has brought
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
  bool isOpponents = false;             // the round under way: it is shown, but neither paid nor counted
  bool isGameGetResultSuccess = false;  // the result of this play has arrived
  int Visit() const { return visits; }

 private:
  void Bind(std::shared_ptr<IBetProxy> next);
  void Listen(IBetProxy& requests, bool on);
  void Unbind();
  void ForgetFormerProxies();
  void SwitchProxy();
  void OnPlayError(const std::string& response);
  void OnRefused(const std::string&) { RefusePlay(); }
  void OnFinishFailed(const std::string& response);
  void OnRecovered(const Json& response) { GameRecoverySuccess.Raise(response); }
  void OnRecoverFailed(const std::string& response) { GameRecoveryFail.Raise(response); }

  int demoCount = field("demoCount", 0);  // so many demo plays, then `ShowDemoPopUp`; 0: never
  Decimal currentBet = field("currentBet");
  std::function<void(bool)> allowStart;
  Ref<BetProxyController> betProxyController;
  std::vector<std::shared_ptr<IBetProxy>> formerProxies;  // replaced in this round: they may still owe an answer
  int visits = 0;                                         // an answer to an earlier one comes too late
  int gameCount = 0;
  long long player = -1;  // whose round it is
};

}  // namespace play
