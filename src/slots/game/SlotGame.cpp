#include "slots/game/SlotGame.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/events/ProgressFloatEvent.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "play/BetGameProxy.h"
#include "play/WaitingRounds.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/FreeSpinsLeft.h"
#include "play/records/Output.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/TellError.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<SlotGame> known;

// The player has played the rest of his free spins on another device. What they have won is only known there, so no sum
// is told.
void TellPlayedElsewhere(SlotView& view) {
  view.DataStorage()->SetFsAmount(0);
  view.DataStorage()->SetCumulativeWin(0);
  view.Won().Stand(0);
  view.UpdateFsCounter(-1);
  services::ShowPopup(PopupData::Universal, "Attention", "FreeSpinsPlayedElsewhere", {"Close"});
}

}  // namespace

using enum SlotStateMachineState;
using Command = TransitionCommand;

void SlotGame::Init(GameName name, std::function<void(bool)> allowStart, GamePage* page) {
  BetGame::Init(name, std::move(allowStart), page);
  slotStateMachine.StateChanged.Subscribe(this, &SlotGame::OnSlotMachineStateChanged);
  WinChanged.Raise(0, 0, true);
  if (!std::exchange(isInitialized, true)) {
    dataStorage.WinChanged.Subscribe(this, &SlotGame::OnWinChanged);
    round = GetBelow<SlotRound>();
    round->Init(&dataStorage, &slotStateMachine);
  }
  slotView->Init(&dataStorage, name);
  slotView->AllReelsAreStarted.Subscribe(this, &SlotGame::OnAllReelsAreStarted);
  slotView->AllReelsStand.Subscribe(this, &SlotGame::OnAllReelsStand);
  if (turboGameManager) turboGameManager->BindSlotGame(this);
  AllowStart(true);
  OnReadyToPlay();
}

// ---- a spin

void SlotGame::Play(Decimal bet) {
  // Also between a round's end and the casino's answer to its finish.
  if (IsUnderWay()) return MQLogger::LogWarning("SlotGame: a round is under way, no second bet");
  BetGame::Play(bet);
  if (!isPlayAvailable) return;
  if (dataStorage.FsAmount() > 0 && !freeSpinTaken) {  // a free spin that was refused before: it keeps its bet
    CountDownFreeSpin();
    bet = curBet;
    WinChanged.Raise(dataStorage.CumulativeWin(), 0, true);  // the tap has emptied WIN
  }
  MQLogger::Log(fmt::format("SlotGame:Play, bet: {0}, input: {1}", Json(bet).Text(), dataStorage.Input().Write()));
  int visit = Visit();
  PlayGameRequest(bet, dataStorage.Input(), dataStorage.JackpotId());
  if (visit != Visit()) return;  // the game was left within that call
  StartSpin(bet);
  curBet = bet;
  Turn();
}

void SlotGame::StartSpin(Decimal bet) {
  dataStorage.SetPrice(bet, !isReplay && !isOpponents);
  slotView->UpdateFsCounter(dataStorage.FsAmount());
  PlaySent.Raise();
  currentWin = 0;
  hasFailed = isFormerPlayers = false;
  playing.Stop();
  AllowStart(false);
}

void SlotGame::Turn() {
  slotStateMachine.MoveNext(Command::Play);
  hasFailed = !Guarded("the begin of a spin", [this] { round->SpinReels(); });
}

void SlotGame::OnPlayAnswered(const Json& response) {
  BetGame::OnPlayAnswered(response);
  if (!dataStorage.SetPlayResponse(response, !isOpponents)) {
    RefusePlay();
    // The casino has played it: when the game is opened again, the player gets what it won.
    WaitingRounds::SetUnfinished(gameName, true);
    return void(shell::TellError(Term("SomethingGoesWrong"), true));
  }
  ShowResult();
}

void SlotGame::ShowResult() {
  freeSpinTaken = false;
  if (slotStateMachine.MoveNext(Command::ReceiveData)) playing = CoPlay();
  if (std::exchange(hasFailed, false)) return EndRound();
  TryEnableStopButton();
}

Routine SlotGame::CoPlay() {
  co_await round->CoPlay();
  if (slotStateMachine.CurrentState() != Idle) EndRound();
}

// A game's own code has failed. The player still has what the casino says he has won, and may play on.
void SlotGame::EndRound() {
  playing.Stop();
  round->StopRoutines();
  slotView->CancelSpin([this] {
    const PlayResult& played = *dataStorage.PlayResponse();
    // Some answers only say how many free spins are new. His own requests count the others.
    const bool isOwn = !isReplay && !isOpponents;
    dataStorage.SetFsAmount(isOwn ? play::BetGameProxy::FreeSpinsWaiting(Name())
                                  : FreeSpinsLeft(Name(), played.Output));
    // What stands in the storage may still be the win of the round before.
    auto told = ReadValue<Decimal>(played.Output["cumul_win"]);  // during free spins, of all of them
    slotView->Won().Stand(std::max({currentWin, dataStorage.CumulativeWin(), played.PlayPrize, told}));
    slotStateMachine.GiveUp();
  });
}

void SlotGame::TryEnableStopButton() {
  SlotStateMachineState state = slotStateMachine.CurrentState();
  if (state == Idle || state >= Stopped) return;  // the spin is over: a feature of the round has turned the reels again
  if (isAnswered && slotView->AreAllReelsStarted()) ForceStopConditionChanged.Raise(true);
}

void SlotGame::Stop() {
  // The player has stopped the reels before, and a feature has turned them again.
  const bool isAgain = slotStateMachine.CurrentState() == StopImmediateAnimation;
  if (!isAgain && !slotStateMachine.MoveNext(Command::StopImmediate)) return;
  if (!Guarded("reels that stop at once", [this] { round->StopAtOnce(); })) EndRound();
}

void SlotGame::OnSlotMachineStateChanged(SlotStateMachineState, SlotStateMachineState now) {
  if (now == Stopped || now == BonusGame || now == Idle) ForceStopConditionChanged.Raise(false);
  if (now != Idle) return;
  if (isReplay) CoFinishReplay();
  else FinishGameRequest();
  slotView->ResetGame();
  OnReadyToPlay();
  slotView->OnIdleState();
}

// The reels come to rest where they stood before.
void SlotGame::ComeToRest() {
  if (slotStateMachine.CurrentState() != Spin) return;
  slotStateMachine.ResetState();
  round->StopRoutines();
  slotView->ResetGame();
  slotView->CancelSpin([this] { OfferPlay(); });
}

void SlotGame::OnFreeSpinsOver() {
  freeSpinTaken = false;
  TellPlayedElsewhere(*slotView);
  slotView->ShowResultPopup(0);
  BetGame::OnFreeSpinsOver();
}

void SlotGame::OfferPlay() {
  if (std::exchange(freeSpinTaken, false)) dataStorage.SetFsAmount(dataStorage.FsAmount() + 1);  // it is given back
  slotView->UpdateFsCounter(dataStorage.FsAmount() > 0 ? dataStorage.FsAmount() : -1);
  BetGame::OfferPlay();
}

void SlotGame::OnWinChanged(Decimal win) {
  currentWin = win;
  WinChanged.Raise(win, 0, dataStorage.IsWinSeen());
}

// ---- its end

void SlotGame::OnFinishAnswered(const FinishGameResponse& response) {
  BetGame::OnFinishAnswered(response);
  if (isFormerPlayers) dataStorage.SetFsAmount(0);
  else if (response.areFreeSpinsOver && dataStorage.FsAmount() > 0) TellPlayedElsewhere(*slotView);
  SetPlaying(false);  // which tells whether the game is free
  if (dataStorage.FsAmount() < 1) {
    ShowTotal(isOpponents ? nullptr : &response);
    TellFinished(false);
    return;
  }
  int visit = Visit();
  TellFinished(true);
  if (visit != Visit()) return;  // a listener has closed the game
  CountDownFreeSpin();
  if (CanPlayFreeSpin()) Play(curBet);  // else the battle that holds them back starts the next one
}

void SlotGame::ShowTotal(const FinishGameResponse* response) {
  Decimal value = std::max(dataStorage.CumulativeWin(), dataStorage.Win());
  slotView->ShowResultPopup(value);
  slotView->UpdateFsCounter(-1);
  dataStorage.SetCumulativeWin(0);
  AllowStart(true);
  MQLogger::Log("SlotGame: Play button active before popup");
  if (response) TellSeen(*response);
}

void SlotGame::TellFinished(bool isFs) { RoundShown.Raise({true, 0, 0, currentWin, curBet, isFs}); }

void SlotGame::CountDownFreeSpin() {
  freeSpinTaken = true;
  dataStorage.SetFsAmount(dataStorage.FsAmount() - 1);
}

void SlotGame::OnPlayerChanged(bool isDemo) {
  isFormerPlayers = IsPlaying();
  if (isFormerPlayers) dataStorage.SetPrice(dataStorage.Price(), false);
  bool wasSeries = std::exchange(freeSpinTaken, false) || dataStorage.FsAmount() > 0;
  dataStorage.SetFsAmount(0);
  if (wasSeries && !isFormerPlayers) {  // a refused free spin was waiting for the former player's tap
    slotView->UpdateFsCounter(-1);
    BusyChanged.Raise(IsBusy());
  }
  BetGame::OnPlayerChanged(isDemo);
}

// ---- an interrupted game

void SlotGame::Recover(const Json& response) {
  if (ReadRecord<PlayResult>(response).TextGame) {  // it was played as text, and is over
    WinChanged.Raise(0, 0, true);
    dataStorage.SetFsAmount(-1);
    return;
  }
  // Whatever can't be read resumes nothing: the round before it must not be taken for it.
  if (play::OutputOf(response).IsNull())
    return MQLogger::LogError("SlotGame: there is nothing to resume in " + response.Write());
  dataStorage.SetPlayResponse(response);
  slotView->UpdateDataOnRecover();
  if (dataStorage.FsAmount() <= 0) return dataStorage.SetCumulativeWin(0);  // it is over, and was paid
  CountDownFreeSpin();
  Play(curBet = dataStorage.Price());  // one that is refused keeps it
}

void SlotGame::CloseGame() {
  BetGame::CloseGame();
  StopRoutines();
  freeSpinTaken = false;
  dataStorage.SetFsAmount(0);
  dataStorage.SetCumulativeWin(0);
  AllowStart(false);
  slotStateMachine.StateChanged.Unsubscribe(this, &SlotGame::OnSlotMachineStateChanged);
  slotStateMachine.ResetState();
  round->StopRoutines();
  slotView->DestroyGame();
  slotView->AllReelsAreStarted.Unsubscribe(this, &SlotGame::OnAllReelsAreStarted);
  slotView->AllReelsStand.Unsubscribe(this, &SlotGame::OnAllReelsStand);
  EndReplay();
  EventBusController::Publish(ProgressFloatEvent(currentWin.ToDouble(), ProgressTypeEvent::LastWinFromExitGame));
}

// A game with free spins left is busy, also while the reels of a refused one stop.
bool SlotGame::IsBusy() const { return BetGame::IsBusy() || IsWon(); }

bool SlotGame::IsFSNow() const {
  MQLogger::Log(fmt::format("isFSNow amount {0} ", dataStorage.FsAmount()));
  return dataStorage.FsAmount() > 0;
}

bool SlotGame::CanPlayFreeSpin() const {
  auto* stopper = GetController<StopperFreeSpinsManager>();
  return !stopper || stopper->CanPlayFreeSpin();
}

void SlotGame::SetJackpotId(int id) { dataStorage.SetJackpotId(id); }

void SlotGame::ResetGame() {
  AllowStart(true);
  slotStateMachine.ResetState();
  SetPlaying(false);
}

// ---- replays

bool SlotGame::ReplayGame(const ReplayData& data) {
  if (!isReplay && (IsBusy() || slotStateMachine.CurrentState() != Idle)) return false;
  if (!replay.IsFor(data)) {
    replay.Load(data);
    slotView->Won().Stand(0);
  }
  auto next = replay.Next();
  if (!next) {
    replay.Clear();
    return false;
  }
  if (!isReplay) ownInput = dataStorage.Input();
  BetGame::ReplayGame();
  StartSpin(replay.Data().BetAmount);
  Turn();
  CoReplayResult(*next);
  return true;
}

Routine SlotGame::CoReplayResult(Json response) {
  co_await Seconds(replay.Data().AnswersAfter);
  SetReplayResult(response);
  dataStorage.SetPlayResponse(response);
  ShowResult();
}

Routine SlotGame::CoFinishReplay() {
  co_await Until([this] { return slotStateMachine.CurrentState() == Idle; });
  SetPlaying(false);
  if (dataStorage.FsAmount() > 0) {
    int visit = Visit();
    TellFinished(true);
    if (visit != Visit()) co_return;
    CountDownFreeSpin();
    if (!CanPlayFreeSpin() || ReplayGame(replay.Data())) co_return;
    freeSpinTaken = false;  // it was promised, and never recorded
    dataStorage.SetFsAmount(0);
    BusyChanged.Raise(IsBusy());
  }
  ShowTotal(nullptr);
  TellFinished(false);
  EndReplay();
}

void SlotGame::EndReplay() {
  replay.Clear();
  if (!isReplay) return;
  dataStorage.RestoreInput(std::exchange(ownInput, {}));
  SetReplayGameState(false);
}

}  // namespace slots
