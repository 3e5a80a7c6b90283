#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "play/BetGame.h"
#include "play/panel/BetView.h"

namespace play {

class GamePage;

// Stands between a game and its bet panel while their page is open: looks for the money before each spin, keeps the
// automatic spins going, and shows the player what the game says.
class GamePlay : public Component {
 public:
  void Bind(GamePage* page, BetView* panel, BetGame* game);
  void Unbind();  // closes both

  void OnPlayGame(Decimal bet);  // the player wants a spin
  void PlayGame(Decimal bet);    // without a look at the balance
  bool IsEnoughMoney(Decimal bet);
  void OnAutoplaySet(int spinAmount, Decimal bet, bool isFs);

  BetView* Panel() const { return betView; }
  BetGame* Game() const { return betGame; }
  bool IsAutoPlay() const { return isAutoPlay; }
  int AutoplayRounds() const { return autoplayRounds; }
  Decimal CurrentBet() const { return currentBet; }  // as last chosen; 0 before that

  bool isFreeSpins = false;  // the next play belongs to free spins

 private:
  void Listen(bool on);  // to both
  // What the panel says.
  void OnResetGame();
  void OnStopGame();
  void OnFastAnimation(bool on) { betGame->UseFastAnimation(on); }
  void OnBetChanged(Decimal bet);
  // What the game says.
  void OnGameAnimationFinish(const BetGame::Finished& result);
  void OnGamePlayed() { betView->ChangeButtonStateOnPlayMode(false); }
  void OnGameScoreChanged(Decimal score, float delay, bool immediate) { betView->UpdateScore(score, delay, immediate); }
  void OnForceStopConditionChanged(bool isValid) { betView->ValidateStopButton(isValid); }
  void OnShowDemoPopUp(Decimal bet);
  void OnGameGetResultSuccess(const Json& response, bool lastGameIsFast);
  void OnGameFinishedSuccess(const FinishGameResponse& response);
  void OnStartRequestStarted();
  void OnFinishRequestStarted();
  void OnReplayResult(const Json& response);
  void OnGamePlayError(const std::string& response);
  void OnAnswerAwaited(bool on) { betView->AwaitAnswer(on); }

  bool IsLastGame() const;  // the player has not moved on to another game
  bool IsAutoPlayContinued(const std::string& name) const;
  void SetAutoPlay(int spinAmount, Decimal wanted);
  void EndAutoPlay();
  void TellNotEnoughMoney();
  std::string WhatHeHas() const;
  void Unlock();
  Routine CoFinish(BetGame::Finished result);
  void GoOn(Decimal wanted);
  Routine CoNextAutoSpin();

  Ref<GamePage> page;
  Ref<BetView> betView;
  Ref<BetGame> betGame;
  Routine autoPlayRoutine, finishRoutine;
  // Automatic spins to start after the current one; below 1 none follows.
  int autoplayRounds = 0;
  bool isAutoPlay = false, isLastSpinIsFreespin = false;
  Decimal bet = 0, currentBet = 0;  // as last played; as last chosen
  Decimal lastPlayPrize = 0;
};

}  // namespace play
