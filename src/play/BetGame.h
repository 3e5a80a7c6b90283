#pragma once
#include "engine/scene/Component.h"
#include "play/IBetGame.h"
#include "play/IBetProxy.h"

namespace play {

class AutoSpinsController;
class BetProxyController;
class IDemoGamesLimitController;
class ITurboGameManager;

// The base of every game that takes a bet, on the root object of the game. It connects the game with its requests,
// knows whether a play is under way, counts the spins of a demo player and tells the page what happens.
class BetGame : public Component, public IBetGame {
 public:
  void Init(GameName name, std::function<void(bool)> allowStart, const GameElementList* elements,
            GamePage* page) override;
  void Play(float bet) override;
  void Stop() override {}
  void Recover(const std::string& response) override {}
  void UseFastAnimation(bool on) override { isFastGameAnimation = on; }
  void CloseGame() override;
  bool IsPlaying() const override { return isPlaying; }

  virtual bool IsBusy() const { return isPlaying; }
  bool IsOthersPlay() const { return isOthersPlay; }
  virtual bool IsFSNow() const { return false; }  // free spins remain
  virtual void SetJackpotId(int id) {}  // of the draw that this game's bets take part in
  void SetPlaying(bool on);
  GameName Name() const { return gameName; }
  static void ShowErrorPopUp(const std::string& text, bool isLobby);  // closing it leads there
  void ReplayGame();
  void SetReplayGameState(bool on);
  void SetReplayResult(const std::string& output);

  Event<bool> BusyChanged;
  Event<> GameReseted;

 protected:
  virtual void OnRecoverGameLoaded(const std::string& response) = 0;
  virtual void OnGameFailFinished(const std::string& failResponse) = 0;
  virtual void OnGameFinished(const FinishGameResponse& response);
  virtual void OnGameGetResultSuccess(const std::string& response);
  // There will be no result. The game comes to rest without a finish request and then offers play again.
  virtual void OnPlayRefused() { OfferPlay(); }
  virtual void OfferPlay();
  virtual bool IsWon() const { return false; }  // the next play: a spin that another one has brought
  // Somebody has signed in or out while the game is open. What the other player had started must not bet his money.
  virtual void OnPlayerChanged(bool isDemo);
  void CheckForShowJackPot(const FinishGameResponse& response, double winAmount) const;

  void PlayGameRequest(float bet, const Json& input, int jackpotId);
  void FinishGameRequest();
  void RefusePlay();
  void OnGameInitFinished();
  void AllowStart(bool on) const;

  std::shared_ptr<IBetProxy> proxy;  // for the next request
  Ref<ITurboGameManager> turboGameManager;
  Ref<IDemoGamesLimitController> demoLimitController;
  GameName gameName = GameName::Undefined;
  bool isPlayAvailable = true;  // false: `Play` has refused and offered play again, and a game sends nothing
  bool isPlaying = false;  // `SetPlaying` also tells the others
  bool isFastGameAnimation = false;
  bool isReplay = false;
  bool isOthersPlay = false;  // the one under way: it is shown, and counts for nothing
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
  void OnRecovered(const std::string& response) { GameRecoverySuccess.Raise(response); }
  void OnRecoverFailed(const std::string& response) { GameRecoveryFail.Raise(response); }

  int demoCount = field("demoCount", 0);  // so many demo plays, then `ShowDemoPopUp`; 0: never
  float currentBet = field("currentBet", 0.0f);
  std::function<void(bool)> allowStart;
  Ref<BetProxyController> betProxyController;
  std::vector<std::shared_ptr<IBetProxy>> formerProxies;  // replaced in this round: they may still owe an answer
  int visits = 0;  // an answer to an earlier one comes too late
  int gameCount = 0;
  long long player = -1;  // whose round it is
};

}  // namespace play
