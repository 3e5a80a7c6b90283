#pragma once
#include <map>
#include <string>

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "play/BetGame.h"
#include "play/panel/BetView.h"

namespace play {

class GamePage;

// Connects a game with its bet panel while the page is open. It checks the balance before each spin, starts automatic
// spins, and shows the results of the game on the panel.
class GamePlay : public Component {
 public:
  void Bind(GamePage* page, BetView* panel, BetGame* game);
  void Unbind();  // call it when the page closes

  void OnPlayGame(Decimal bet);  // called when the player wants a spin
  void PlayGame(Decimal bet);    // starts a spin without checking the balance
  // False if it isn't. Then the casino is asked first, as he may have paid in elsewhere: `play` runs if it is enough
  // after all, and he is told otherwise.
  bool IsEnoughMoney(Decimal bet, std::function<void()> play = {});

  BetView* Panel() const { return betView; }
  BetGame* Game() const { return betGame; }
  bool IsAutoPlay() const { return betView && betView->Automatic().IsOn(); }
  int AutoplayRounds() const { return betView ? betView->Automatic().Left() : 0; }
  Decimal CurrentBet() const { return currentBet; }  // the bet that was chosen last, or 0

  void NoteBet(Decimal paid) const;  // call it before a play is sent, for whoever comes back into it
  // Now, or after the round that is played at another one, with its free spins. He reads that one all the while: no more
  // is taken afterwards, unless he has come for this bet.
  void ReturnToBet(Decimal own, bool hasComeForIt = false);

  bool isFreeSpins = false;  // whether the next play is a free spin

 private:
  void Listen(bool on);  // subscribes to game and panel, or unsubscribes
  // Called by the panel.
  void OnResetGame();
  void OnStopGame();
  void OnFastAnimation(bool on) { betGame->UseFastAnimation(on); }
  void OnBetChanged(Decimal bet);
  void OnAutoplaySet(int spins, Decimal bet);
  // Called by the game.
  void OnRoundShown(const BetGame::Finished& result);
  void OnPlaySent() { betView->LetChangeBet(false); }
  void OnWinChanged(Decimal win, float delay, bool immediate) { betView->UpdateWin(win, delay, immediate); }
  void OnForceStopConditionChanged(bool isValid) { betView->LetStop(isValid); }
  void OnShowDemoPopUp();
  void OnFreeSpinsOver();
  void OnPlayAnswered(const Json& response, bool lastGameIsFast);
  void OnFinishAnswered(const FinishGameResponse& response);
  void OnStartRequestStarted();
  void OnFinishRequestStarted();
  void OnReplayResult(const Json& response);
  void OnPlayFailed(const std::string& response);
  void OnAnswerAwaited(bool on) { betView->AwaitAnswer(on); }

  bool HasMoneyFor(Decimal bet) const;
  void PlayAfterAll(Decimal bet);
  bool IsLastGame() const;        // false if the player has opened another game meanwhile
  bool OutlastFreeSpins() const;  // automatic spins
  void StopAutoPlay(AutomaticSpins::Reason why);
  void OfferNext();
  void EndAutoPlay(AutomaticSpins::Reason why);
  void TellNotEnoughMoney(Decimal wanted);
  std::string WhatHeHas() const;
  void OfferPlay();
  Routine CoFinish(BetGame::Finished result);
  void GoOn(Decimal wanted);
  Routine CoNextAutoSpin();

  Ref<GamePage> page;
  Ref<BetView> betView;
  Ref<BetGame> betGame;
  Routine autoPlayRoutine, finishRoutine;
  int visits = 0;         // how often the page was opened
  int plays = 0;          // that he has wanted
  int openQuestions = 0;  // to the casino, about his money
  bool isLastSpinIsFreespin = false;
  bool isEndUntold = false;         // free spins have ended his automatic ones
  Decimal bet = 0, currentBet = 0;  // the bet that was played last, and the one that was chosen last
  Decimal lastPlayPrize = 0;        // of a free spin alone
  long long player = -1;            // who has opened the game
  std::map<std::pair<long long, GameName>, Decimal> leftAt;  // the bets at which players have left the page's games
};

}  // namespace play
