#include "features/battles/BattleSteps.h"

#include <fmt/format.h>

#include "api/BalanceSync.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/time/ServerClock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/data/Localization.h"
#include "engine/scene/World.h"
#include "features/battles/BattleBetProxy.h"
#include "features/battles/BattleRequests.h"
#include "features/battles/BetViewBattle.h"
#include "play/page/GamePage.h"
#include "play/panel/UntilUncovered.h"
#include "play/records/PlayResult.h"
#include "services/overrides/OverrideAutoSpinPopupManager.h"
#include "services/overrides/SharingButtonBlockerShowManager.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "shell/loading/IGameLoader.h"
#include "shell/network/TellError.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/toppanel/TopPanelController.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/prizes/IPickGameImplementing.h"

namespace features::battles {
namespace {

constexpr double replayLimit = 60;  // seconds until a replay that comes to no end is given up
constexpr double restLimit = 30;    // seconds that a result waits for reels that don't come to rest
constexpr std::array<double, 3> balanceTimes = {35, 20, 5};  // seconds left, when the balance is asked for
constexpr double leastTime = 10;                             // seconds left, when an automatic spin waits no longer
constexpr double endPause = 10;                              // seconds from the last spin until the winner is named
constexpr double timeUpPause = 4;                            // seconds
constexpr double goesOnFor = timeUpPause + 2;                // seconds
// Parts of the player's own time. When the first has passed no further spin of the opponent is shown; with the second
// the one that is shown ends, too.
constexpr double lastReplay = 0.3, replayEnds = 0.6;

// What the game gets in place of the casino's answer to a play.
Json AnswerOf(const PreviousStep& step, Decimal bet) {
  return PlayResult{bet, step.PlayInput, step.PlayOutput, step.PlayPrize, false}.Written();
}

// The time of the player's next step may run already, so the game goes the faster the further it is behind.
double PaceOf(double secondsWaited) { return std::clamp((secondsWaited - 1) / 2.5, 1.0, 6.0); }

}  // namespace

BattleSteps::BattleSteps(const BattleLoadData& battle, PageId page, Component* gamePage)
    : battle(battle), page(page), gamePage(gamePage) {
  TakeAsSeen();
}

// ---- the game

GamePage* BattleSteps::Page() const { return gamePage ? gamePage->GetBelow<GamePage>(Inactive::Include) : nullptr; }

slots::SlotGame* BattleSteps::Slot() const {
  GamePage* page = Page();
  return page ? dynamic_cast<slots::SlotGame*>(page->Play().Game()) : nullptr;
}

bool BattleSteps::IsGameOpen() const {
  auto* loader = GetController<IGameLoader>();
  return Slot() && Page()->IsActive() && !(loader && loader->IsActive());
}

bool BattleSteps::IsGameShown() const { return VisiblePage() == page; }

bool BattleSteps::IsAtRest() const {
  auto* slot = Slot();
  return slot && Page()->IsActive() && !slot->IsPlaying() &&
         slot->StateMachine().CurrentState() == slots::SlotStateMachineState::Idle;
}

BetViewBattle* BattleSteps::Panel() const { return panel; }

std::shared_ptr<IBetProxy> BattleSteps::MakeRequests(GameName game) {
  auto proxy = std::make_shared<BattleBetProxy>(game, this);
  proxy->PlayFailed.Subscribe(this, &BattleSteps::OnSpinRefused);
  proxy->PlayRefused.Subscribe(this, &BattleSteps::OnSpinRefused);
  requests = proxy;
  return proxy;
}

bool BattleSteps::FindPanel() {
  panel = Page()->GetBelow<BetViewBattle>();
  if (!panel) return false;
  panel->SetPanels(battle);
  for (auto* game : Page()->GetAllBelow<slots::IPickGameImplementing>(Inactive::Include))
    game->Activated.Subscribe(this, &BattleSteps::PickRandomGame);
  return true;
}

// A game that was out of sight for long is destroyed, and built anew when the player comes back to it.
bool BattleSteps::EnsurePanel() {
  if (panel) return true;
  if (FindPanel()) ShowTurn();
  return false;  // the game itself is bound to its page only in the next frame
}

// ---- from the beginning to the end

bool BattleSteps::Begin() {
  if (!FindPanel()) return false;
  hasBegun = true;
  restedAt = Time().real;
  bool isMine = battle.Mine().state.YourStep;
  ownSpinSent = isMine && Slot()->IsPlaying();  // the free spins of his last step go on by themselves
  SwitchIsYourStep(isMine);
  return true;
}

// Everything that changes what the player sees waits until the reels stand still: the next spin of the opponent, then
// the turn that passes.
void BattleSteps::Advance() {
  RunClock();
  double now = Time().real;
  if (replayed && IsAtRest()) hasReplayEnded = true;  // also when the player has cut it short by going to the cashier
  if (replayed && (hasReplayEnded || now > replayEnd || PartAwaited() > replayEnds)) EndReplay();
  else if (replayed) Hurry(now - replayed->toldAt);
  bool rests = IsAtRest() && !replayed;
  if (rests || replayed || IsAtCashier()) restedAt = now;
  if (!rests) return;
  if (PartAwaited() > lastReplay)  // what can't be shown in time only counts
    for (OpponentStep& one : steps) one.wasShown = true;
  CountShownSteps();
  auto next = std::ranges::find(steps, false, &OpponentStep::wasShown);
  if (next != steps.end()) Replay(*next);
  else if (turn && !isDecided) PassTurn();
}

// After the last spin the casino may still say that it is the player's turn, a moment before it names the winner.
// Another spin would then be a bet outside the battle. So the turn waits until the winner must have been named.
void BattleSteps::PassTurn() {
  const bool mayBeOver = *turn && lastStepNumber >= battle.Spins;
  if (mayBeOver && turnAt == 0) {
    turnAt = Time().real + endPause;
    LastSpinEnded.Raise();
  }
  if (mayBeOver && Time().real < turnAt) return;
  turnAt = 0;
  SetTurn(*std::exchange(turn, {}));
}

bool BattleSteps::IsAllShown() const {
  if (Time().real - restedAt > restLimit) return true;
  bool isShown = !replayed && std::ranges::all_of(steps, &OpponentStep::wasShown);
  return isShown && IsAtRest() && !panel->IsScoreFlying();
}

// Free spins that are left don't start any more. They wait in the game, and the player is told so after the result.
void BattleSteps::OnDecided() {
  isDecided = true;
  isClockOn = false;
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>(); freeSpins && hasBegun) freeSpins->RegisterStopper();
  ShowTurn();
}

bool BattleSteps::IsOwnSpinTurning() const { return hasBegun && ownSpinSent && !replayed && !IsAtRest(); }

// The game's popups and free spins belong to the player again.
void BattleSteps::End() {
  hasBegun = false;
  replayAnswer.reset();
  takingTurn.Kill();
  if (panel) panel->OnEndBattle();
  EndHurry();
  SwitchIsYourStep(true);
}

// ---- the opponent's spins

// Finds a spin of the opponent among the known ones, or adds it in the order of the step numbers. So a spin that the
// casino reports twice is shown once.
BattleSteps::OpponentStep* BattleSteps::FindOrAdd(const PreviousStep& step) {
  if (step.BattleId != battle.Id || step.UserId == CurrentPlayer()) return nullptr;
  for (OpponentStep& known : steps)
    if (known.step.Is(step)) return &known;
  // A step without a number comes last.
  auto isLater = [&](const OpponentStep& one) {
    return !one.wasShown && step.StepNumber && one.step.StepNumber > step.StepNumber;
  };
  return &*steps.insert(std::ranges::find_if(steps, isLater), {step, {}});
}

// What both have played before the player comes isn't shown any more. The clock runs from the last of it.
void BattleSteps::TakeAsSeen() {
  auto mine = battle.Mine(), opponent = battle.Opponent();
  StartClock(battle.CreatedAt);
  for (const auto& step : {mine.state.PreviousStep, opponent.state.PreviousStep}) {
    if (!step || step->StepNumber < lastStepNumber) continue;
    lastStepNumber = step->StepNumber;
    if (step->FinishedAt) StartClock(*step->FinishedAt);
  }
  if (mine.state.PreviousStep) ownSteps.push_back(*mine.state.PreviousStep);
  if (opponent.state.PreviousStep)
    if (OpponentStep* step = FindOrAdd(*opponent.state.PreviousStep)) step->wasShown = step->isCounted = true;
}

void BattleSteps::OnOpponentStep(const StepBattleData& data, bool isRecord) {
  OpponentStep* step = FindOrAdd(data.OpponentStep);
  if (!step) return;
  if (!step->wasShown) isClockOn = false;  // else the player's own time runs already
  if (isRecord && !step->record) step->record = data;
}

void BattleSteps::Replay(OpponentStep& next) {
  // If the game has other requests than the battle's by now, this play would be a bet with the player's own money.
  if (next.step.PlayOutput.IsNull() || requests.expired()) {
    MQLogger::LogError(fmt::format("The opponent's spin {} can't be shown", next.step.StepNumber));
    next.wasShown = true;
    if (!next.record) StartClock(ServerNow());
    return;
  }
  replayed = &next;
  hasReplayEnded = false;
  replayEnd = Time().real + replayLimit;
  replayAnswer = AnswerOf(next.step, battle.Bet);
  SwitchIsYourStep(false);
  ShowTurn();
  if (next.step.PlayType != PlaySpinType::FREE_SPIN) panel->ResetResultField();
  Slot()->Play(battle.Bet);
  if (replayAnswer) hasReplayEnded = true;  // nobody has taken the answer: the game didn't play
  replayAnswer.reset();
}

// How much of the player's own time has passed while the opponent's spins are still shown to him.
double BattleSteps::PartAwaited() const {
  const auto& last = steps.empty() ? std::nullopt : steps.back().record;
  if (!last || !last->MyStep || !last->OpponentStep.FinishedAt || steps.back().isCounted) return 0;
  const int whole = battle.Config.MaxStepTime;
  return whole > 0 ? (ServerNow() - last->OpponentStep.FinishedAt->ToUtc()).TotalSeconds() / whole : 0;
}

void BattleSteps::Hurry(double secondsWaited) {
  isHurrying = true;
  Time().scale = IsGameShown() ? PaceOf(secondsWaited) : 1;
}

void BattleSteps::EndHurry() {
  if (std::exchange(isHurrying, false)) Time().scale = 1;
}

void BattleSteps::EndReplay() {
  EndHurry();
  // The record starts the clock. Until it comes the clock runs from now, as the opponent may have left during this
  // spin.
  if (!replayed->record) StartClock(ServerNow());
  replayed->wasShown = true;
  replayed = nullptr;
  if (hasReplayEnded) return;
  MQLogger::LogError("The opponent's spin came to no end");
  Page()->SwitchHud();  // this begins the game anew
}

// Adds up the points of spins that were shown and recorded. The last of them may pass the turn.
void BattleSteps::CountShownSteps() {
  for (OpponentStep& one : steps) {
    if (one.isCounted || !one.record || !one.wasShown) continue;
    one.isCounted = true;
    const PreviousStep& counted = one.record->OpponentStep;
    lastStepNumber = std::max({lastStepNumber, one.step.StepNumber, counted.StepNumber});
    panel->SetPanelScoreOpponent(counted.CumScore, counted.Score);
    if (&one == &steps.back()) StartClock(counted.FinishedAt.value_or(ServerNow()));  // else the opponent plays on
    turn = one.record->MyStep;
  }
}

// ---- the player's own spins

// The game has sent the player's spin, or the first free spin of this step. The step is used up with it; if the casino
// refuses the spin, `OnSpinRefused` gives the step back.
void BattleSteps::OnOwnSpin() {
  if (!hasBegun || ownSpinSent) return;
  ownSpinSent = true;
  isClockOn = false;
  ShowTurn();
}

void BattleSteps::OnSpinRefused(const std::string& response) {
  if (!hasBegun || replayed || !isYourStep) return;
  // Nobody has told this refusal, as the game was to show the spin that the casino holds. But there was none.
  if (response.find("NOT_FINISHED_PLAY_EXISTS") != response.npos) TellError(Term("SomethingGoesWrong"));
  ownSpinSent = false;
  if (panel) panel->OnEndBattle();  // so that no automatic spin tries the same again
  isClockOn = true;
  ShowTurn();
}

bool BattleSteps::IsNewOwnStep(const PreviousStep& step) const {
  return std::ranges::none_of(ownSteps, [&](const PreviousStep& known) { return known.Is(step); });
}

void BattleSteps::TakeOwnStep(const PreviousStep& step) {
  ownSteps.push_back(step);
  lastStepNumber = std::max(lastStepNumber, step.StepNumber);
  if (!hasBegun) return;
  panel->SetPanelScoreMy(step.CumScore, step.Score);
  StartClock(step.FinishedAt.value_or(ServerNow()));
}

void BattleSteps::OnStepScore(const StepBattleData& data) {
  const PreviousStep& step = data.OpponentStep;
  // If nobody says who has played, it wasn't he whose turn comes with it.
  const bool isOwnTurning = isYourStep && ownSpinSent;
  const bool isOpponents = step.UserId ? step.UserId != CurrentPlayer() : data.MyStep && !isOwnTurning;
  if (isOpponents) return OnOpponentScore(data);
  if (step.BattleId != battle.Id || !IsNewOwnStep(step)) return;
  takingTurn.Kill();
  TakeOwnStep(step);
  if (!hasBegun) {  // the game still opens, and a spin that was left unfinished there has ended
    battle.UsersState.insert_or_assign(CurrentPlayer(), UserState{data.MyStep, step});
    return;
  }
  auto* slot = Slot();
  bool isSeries = step.WinsMoreSpins(battle.GameType) || (!step.FsLast && slot && slot->IsFSNow());
  if (!isSeries) SetTurn(data.MyStep);
}

// This message may bring the opponent's points without his spin, which the casino has told before.
void BattleSteps::OnOpponentScore(StepBattleData data) {
  PreviousStep& scored = data.OpponentStep;
  for (const OpponentStep& one : steps)
    if (scored.PlayOutput.IsNull() && one.step.StepNumber == scored.StepNumber) scored.PlayOutput = one.step.PlayOutput;
  OnOpponentStep(data, true);
}

void BattleSteps::TryPlayAutoSpin() {
  if (std::exchange(uncovered, {}) && panel) panel->ShowHideAutospinsContinueTip(false, 0);
  if (!panel || !panel->IsAutoSpin() || !CanPlay() || !IsAtRest()) return;
  if (panel->IsCovered() && SecondsLeft() > leastTime) {
    uncovered = play::UntilUncovered(panel.Get()).until;
    return;
  }
  panel->ResetResultField();
  Page()->OnPlayGame(battle.Bet);
  if (!ownSpinSent) {  // his money isn't enough, unless the casino, which is being asked, knows of more
    SyncBalance(WhileAlive(this, [this] {
      if (panel && !ownSpinSent) panel->OnEndBattle();  // no further automatic spin
    }));
    return;
  }
  Analytic::Send(
      {"mq_battle_play_auto_spin",
       {{"game", NameOf(battle.GameType)}, {"bet", battle.Bet}, {"spins", battle.Spins}, {"battleID", battle.Id}}});
}

// During the opponent's spins, and during automatic ones, boxes and wheels open by themselves. The casino has decided
// already what the player gets, so any of them will do.
void BattleSteps::PickRandomGame(slots::IPickGameImplementing* game) {
  if (hasBegun && (replayed || (panel && panel->IsAutoSpin())))
    game->PickItem(Random::Shared().Next(game->ItemsCount()));
}

// ---- after the line was broken

void BattleSteps::Update(const BattleLoadData& now) {
  battle = now;
  if (std::exchange(isDecided, false)) SwitchIsYourStep(isYourStep);  // it goes on
  OnGoesOn();
  if (hasBegun) CatchUp();
  else TakeAsSeen();
}

// The casino has told how the battle stands by now. If the last spin of the opponent is new it is still shown;
// everything before that only counts.
void BattleSteps::CatchUp() {
  auto mine = battle.Mine(), opponent = battle.Opponent();
  if (const auto& missed = opponent.state.PreviousStep)
    if (OpponentStep* step = FindOrAdd(*missed); step && !step->record)
      step->record = StepBattleData{mine.state.YourStep, *missed};
  if (const auto& own = mine.state.PreviousStep; own && IsNewOwnStep(*own)) TakeOwnStep(*own);
  takingTurn.Kill();
  if (!mine.state.YourStep) {
    turn = false;
  } else if (!ownSpinSent || IsAtRest()) {
    // What the casino says of the player's last spin may still be on its way. He gets his turn only after that, so that
    // he doesn't pay for a second spin in the same step.
    auto take = [this] {
      if (!turn && IsAtRest()) turn = true;
    };
    takingTurn = CallLater(this, 1, take, TweenClock::Real);
  }
}

BattleLoadData BattleSteps::Latest() const {
  BattleLoadData latest = battle;
  if (!ownSteps.empty()) latest.UsersState.insert_or_assign(CurrentPlayer(), UserState{false, ownSteps.back()});
  for (const OpponentStep& one : steps)
    latest.UsersState.insert_or_assign(one.step.UserId,
                                       UserState{false, one.record ? one.record->OpponentStep : one.step});
  return latest;
}

// ---- whose turn it is

void BattleSteps::SetTurn(bool isMine) {
  if (isMine) ownSpinSent = false;
  if (isMine != isYourStep) panel->ResetResultField();  // what the other one has won would stand there as his
  SwitchIsYourStep(isMine);
  // The opponent may have won free spins that couldn't be shown. The game would still wait for them, so it begins anew.
  if (auto* slot = Slot(); isMine && slot && slot->IsOpponents() && !panel->IsPlayable()) Page()->SwitchHud();
  ShowTurn();
  TryPlayAutoSpin();
}

// While the opponent's spins are shown, the game's popups close by themselves, its free spins don't start by
// themselves, and its wins can't be shared.
void BattleSteps::SwitchIsYourStep(bool isMine) {
  if (std::exchange(isYourStep, isMine) != isMine) MQLogger::Log(fmt::format("isYourStep _ {}", isMine));
  if (auto* popups = GetController<OverrideAutoSpinPopupManager>()) {
    if (isMine) popups->StopOverride();
    else popups->RegisterOverride(true);
  }
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>()) {
    if (isMine) freeSpins->StopStopper();
    else freeSpins->RegisterStopper();
  }
  if (auto* sharing = GetController<SharingButtonBlockerShowManager>()) {
    if (isMine) sharing->StopBlocker();
    else sharing->RegisterBlocker();
  }
}

void BattleSteps::ShowTurn() {
  if (!panel) return;
  panel->SetSpins(SpinsLeft(), battle.Spins / 2);
  panel->ValidateOpponentStep(!isYourStep);
  if (auto* top = GetController<TopPanelController>())
    top->SetInteractableHideableItem(FeatureWidgetType::BattleSurrender, isYourStep && !ownSpinSent);
}

// How many spins the player has left. The casino numbers the steps of both players together. The player's own spin
// counts as used from his tap on, though the casino tells of it later.
int BattleSteps::SpinsLeft() const {
  bool isCounted = !ownSteps.empty() && ownSteps.back().StepNumber == lastStepNumber;
  int own = !isYourStep ? 0 : !ownSpinSent ? 1 : isCounted ? 0 : -1;
  return std::clamp((battle.Spins - lastStepNumber + own) / 2, 0, battle.Spins / 2);
}

// ---- the clock of a step

// A step begins as the last one ends; the first begins with the battle.
void BattleSteps::StartClock(DateTime begin) {
  isClockOn = true;
  stepEnd = begin.ToUtc().AddSeconds(battle.Config.MaxStepTime);
  balancesAsked = 0;
  nextTimeUp = 0;
}

// The battle may be over, and a spin would be an ordinary bet then. So nothing is played until the casino has said that
// it goes on: the phone may have slept for longer than the step lasted.
bool BattleSteps::IsLate() const {
  return isClockOn && battle.Config.MaxStepTime > 0 && stepEnd <= ServerNow() && Time().real > goesOnUntil;
}

void BattleSteps::OnGoesOn() { goesOnUntil = Time().real + goesOnFor; }

double BattleSteps::SecondsLeft() const { return isClockOn ? (stepEnd - ServerNow()).TotalSeconds() : 0; }

void BattleSteps::RunClock() {
  const double left = SecondsLeft();
  panel->ShowStepTime(left, battle.Config.MaxStepTime, isYourStep);
  if (const bool isLate = IsLate(); std::exchange(wasLate, isLate) != isLate) {
    ShowTurn();
    TryPlayAutoSpin();
  }
  if (uncovered && (left <= leastTime || uncovered())) TryPlayAutoSpin();
  if (!isClockOn) return;
  bool asks = false;
  for (; balancesAsked < balanceTimes.size() && left < balanceTimes[balancesAsked]; ++balancesAsked) asks = true;
  if (asks) AskForBalance();
  if (left > 0 || isDecided || Time().real < nextTimeUp) return;
  nextTimeUp = Time().real + timeUpPause;
  TimeUp.Raise();
}

}  // namespace features::battles
