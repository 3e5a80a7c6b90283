#pragma once
#include <functional>
#include <string>

#include "play/BetGame.h"
#include "slots/game/ReplayQueue.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/game/SlotRound.h"

namespace services {
class StopperFreeSpinsManager;
}

namespace slots {

class SlotView;

// A slot game. It sends the requests, and lets its `SlotRound` play the result. Each spin ends with one finish request,
// after which the game is idle. Free spins then start by themselves.
class SlotGame : public BetGame {
 public:
  void Init(GameName name, std::function<void(bool)> allowStart, GamePage* page) override;
  void Play(Decimal bet) override;
  void Stop() override;
  void Recover(const Json& response) override;
  void ResetBetGame() override {}
  void CloseGame() override;
  bool IsBusy() const override;

  bool IsFSNow() const override;  // whether free spins are left
  bool CanPlayFreeSpin() const;   // false while a battle holds free spins back
  void SetJackpotId(int id) override;
  void ResetGame();
  // Plays the next spin of a recorded game. Returns false if there is none, or if the player's own round is running.
  bool ReplayGame(const ReplayData& replay);
  virtual void TryEnableStopButton();  // lets the player stop the reels, if all spin and the result is there
  void EndRound();                     // ends a round that has failed

  SlotStateMachine& StateMachine() { return slotStateMachine; }
  const SlotDataStorage& DataStorage() const { return dataStorage; }

 protected:
  void OnPlayAnswered(const Json& response) override;
  void OnFinishAnswered(const FinishGameResponse& response) override;
  void ComeToRest() override;
  void OnFreeSpinsOver() override;
  void OfferPlay() override;
  void OnPlayerChanged(bool isDemo) override;
  bool IsWon() const override { return freeSpinTaken || dataStorage.FsAmount() > 0; }

  Ref<SlotView> slotView = field("slotView");
  SlotStateMachine slotStateMachine;
  SlotDataStorage dataStorage;
  Ref<SlotRound> round;
  Decimal currentWin = 0;  // what stands in WIN
  Decimal curBet = 0;      // the bet of the last play, which its free spins keep

 private:
  void Turn();        // starts the reels
  void ShowResult();  // call it when the result is in the storage: the round begins to play it
  Routine CoPlay();
  void OnSlotMachineStateChanged(SlotStateMachineState previous, SlotStateMachineState now);
  void OnWinChanged(Decimal win);
  void OnAllReelsAreStarted() { TryEnableStopButton(); }
  void OnAllReelsStand() { ForceStopConditionChanged.Raise(false); }
  void StartSpin(Decimal bet);
  void ShowTotal(const FinishGameResponse* response);  // the round and all its free spins are over
  void TellFinished(bool isFs);                        // `isFs`: another free spin follows
  bool IsUnderWay() const { return slotStateMachine.CurrentState() != SlotStateMachineState::Idle || IsPlaying(); }
  void CountDownFreeSpin();  // takes one of the free spins for the next play
  Routine CoReplayResult(Json response);
  Routine CoFinishReplay();
  void EndReplay();

  Routine playing;         // the round, while it plays its result
  bool hasFailed = false;  // whether this round has failed before the answer came
  bool isInitialized = false;
  bool freeSpinTaken = false;    // the running play has used a free spin, which is given back if it is refused
  bool isFormerPlayers = false;  // the round and its free spins belong to the player who has signed out
  ReplayQueue replay;
  Json ownInput;  // the player's own input during a replay, so that the recorded one is never sent
};

}  // namespace slots
