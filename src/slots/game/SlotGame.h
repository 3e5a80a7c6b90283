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

// One slot game: it sends the requests, has its round played and tells the view. A spin ends in idle, with
// one finish request; free spins then play on by themselves.
class SlotGame : public BetGame {
 public:
  void Init(GameName name, std::function<void(bool)> allowStart, const GameElementList* elements,
            GamePage* page) override;
  void Play(Decimal bet) override;
  void Stop() override;
  void Recover(const Json& response) override;
  void ResetBetGame() override {}
  void CloseGame() override;
  bool IsBusy() const override;

  bool IsFSNow() const override;
  bool CanPlayFreeSpin() const;
  void SetJackpotId(int id) override;
  void ResetGame();
  // The next spin of a recorded game. False: the record holds no spin, or a round of the player's own is under way.
  bool ReplayGame(const ReplayData& replay);
  virtual void TryEnableStopButton();
  void EndRound();  // the one under way has failed

  SlotStateMachine& StateMachine() { return slotStateMachine; }
  const SlotDataStorage& DataStorage() const { return dataStorage; }

 protected:
  void OnRecoverGameLoaded(const Json& response) override;
  void OnGameGetResultSuccess(const Json& response) override;
  void OnGameFinished(const FinishGameResponse& response) override;
  void OnGameFailFinished(const std::string& failResponse) override;
  void OnPlayRefused() override;
  void OfferPlay() override;
  void OnPlayerChanged(bool isDemo) override;
  bool IsWon() const override { return freeSpinTaken || dataStorage.FsAmount() > 0; }

  Ref<SlotView> slotView = field("slotView");
  SlotStateMachine slotStateMachine;
  SlotDataStorage dataStorage;
  Ref<SlotRound> round;
  Decimal currentWin = 0;
  Decimal curBet = 0;

 private:
  void Turn();
  void ShowResult();
  Routine CoPlay();
  void OnSlotMachineStateChanged(SlotStateMachineState previous, SlotStateMachineState now);
  void OnWinChanged(Decimal win);
  void OnAllReelsAreStarted() { TryEnableStopButton(); }
  void OnAllReelsStand() { ForceStopConditionChanged.Raise(false); }
  void StartSpin(Decimal bet);
  void ShowTotal(const FinishGameResponse* response);
  void TellFinished(bool isFs);
  bool IsUnderWay() const { return slotStateMachine.CurrentState() != SlotStateMachineState::Idle || IsPlaying(); }
  void CountDownFreeSpin();
  Routine CoReplayResult(Json response);
  Routine CoFinishReplay();
  void EndReplay();

  Routine playing;
  bool hasFailed = false;  // this round has, before the answer came
  bool isInited = false;
  bool freeSpinTaken = false;    // by the play under way: given back when that is refused
  bool isFormerPlayers = false;  // the round under way was begun by the player before, and so were its free spins
  ReplayQueue replay;
  Json ownInput;  // a recorded one must not be played for money
};

}  // namespace slots
