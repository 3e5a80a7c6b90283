#include "slots/kit/round/LineServices.h"

#include "play/panel/BetView.h"

namespace slots {
namespace {
const Component::Known<LineSpinService> spin("LineSpinService");
const Component::Known<LineWinService> win("LineWinService");
const Component::Known<LineMiniGameService> bonus("LineMiniGameService");
}  // namespace

using enum SlotStateMachineState;
using Command = TransitionCommand;

// ---- the spin

LineSpinService::LineSpinService() = default;
LineSpinService::~LineSpinService() = default;

void LineSpinService::OnPlayWithDataCommand(SlotStateMachineState state) {
  scattersInWindow = isEnding = false;
  SpinReelsService::OnPlayWithDataCommand(state);
  output = View()->Output();
  View()->Steps().Begin();
  dataStorage->SetFsAmount(output->FsLeft);
  slotView->SetFinalSymbols(output, [this](int reel) { OnReelStop(reel); });
  if (dataStorage->Win() != View()->WonBefore())
    dataStorage->SetWin(View()->WonBefore());  // still that of the round before
}

void LineSpinService::OnStopSpinningCommand(SlotStateMachineState state) {
  SpinReelsService::OnStopSpinningCommand(state);
  EndUnlessTurning();
}

void LineSpinService::OnStopImmediate(SlotStateMachineState state) {
  SpinReelsService::OnStopImmediate(state);
  EndUnlessTurning();
}

// A feature may hold all reels: then none of them reports a stop.
void LineSpinService::EndUnlessTurning() {
  if (AllReelsReported() && !std::exchange(isEnding, true)) CoStop();
}

void LineSpinService::OnReelStop(int reel) {
  SpinReelsService::OnReelStop(reel);
  WatchScatters(reel);
  bool isLast = AllReelsReported();
  if (isEnding) return;  // reels that a feature made turn again
  if (isLast && !std::exchange(isEnding, true)) CoStop();
  if (isLast || reel < config->firstAnticipationReel) return;
  if (NewState() != Anticipation && NewState() != StopAnimation) return;
  std::optional<bool> isAwaited = Anticipates(reel);
  if (!isAwaited) return;
  if (!*isAwaited) return OnTransitionActions(Command::ReturnToStopAnimation);
  slotView->Anticipate(reel);
  OnTransitionActions(Command::Anticipate);
}

// While the reels stop in their order, scatters are celebrated as they land: only one on the last reel takes longer.
void LineSpinService::WatchScatters(int reel) {
  if (NewState() == StopAnimation && (reel != View()->ReelsSpinner()->ReelsCount() - 1 || scattersInWindow)) return;
  scattersInWindow |= View()->ScattersOn(*output, reel) > 0;
}

Routine LineSpinService::CoBeforeStop() {
  co_await View()->Steps().CoPlay(When::AfterReels, output);
  if (scattersInWindow)
    co_await Seconds(View()->ScatterAnimationDelay());
  else
    co_await NextFrame();
}

Routine LineSpinService::CoStop() {
  if (hud) hud->ValidateStopButton(false);
  co_await CoBeforeStop();
  ResetStoppedReelsAmount();
  slotView->SetReelsStopped();
  OnTransitionActions(Command::Stop);
}

// ---- the win

void LineWinService::OnFullStopCommand(SlotStateMachineState state) {
  SlotWinService::OnFullStopCommand(state);
  output = View()->Output();
  CoBegin();
}

Routine LineWinService::CoBegin() {
  co_await View()->Steps().CoPlay(When::BeforeLines, output);
  Step([this] {
    Command next = AfterStop(*output);
    if (next == Command::PlayBonusGame || next == Command::Reset) CoAfterLines(next);
    else OnTransitionActions(next);
  })();
}

// Also when there were none.
Routine LineWinService::CoAfterLines(Command next) {
  co_await View()->Steps().CoPlay(When::AfterLines, output);
  OnTransitionActions(next);
}

Command LineWinService::AfterStop(const LineOutput& result) const {
  if (!result.LineWins.empty()) return Command::ShowWinLines;
  return HasBonus(result) ? Command::PlayBonusGame : Command::Reset;
}

bool LineWinService::HasBonus(const LineOutput& result) const {
  return result.HasBonus() || View()->Steps().AreDue(When::WithBonus, result);
}

// Scatters show what they have won by themselves.
double LineWinService::StoredWin(const LineOutput& result) const {
  if (result.Special && result.SpinLineWin)
    return std::min(result.CumulWin, (Decimal(View()->WonBefore()) + Decimal(*result.SpinLineWin)).ToDouble());
  return (Decimal(result.CumulWin) - Decimal(result.DeferredWin())).ToDouble();
}

void LineWinService::CountWithLines() {
  View()->LinesShine.Unsubscribe(this, &LineWinService::CountWithLines);
  Decimal lines = SumOf(output->LineWins);
  View()->CountAtOnce(lines.ToDouble(), std::min(WinByNow(), (Decimal(dataStorage->Win()) + lines).ToDouble()));
}

void LineWinService::OnShowWinLines(SlotStateMachineState) {
  View()->LinesShine.Subscribe(this, &LineWinService::CountWithLines);
  ShowWinLines(SlotWinLineAnimationType::Full, Step([this] {
                 View()->LinesShine.Unsubscribe(this, &LineWinService::CountWithLines);
                 OnWinLinesShown();
               }));
}

void LineWinService::ShowWinLines(SlotWinLineAnimationType type, std::function<void()> callback) {
  View()->ShowWinLines(output->LineWins, type, std::move(callback));
}

void LineWinService::OnShowResultCommand(SlotStateMachineState state) {
  SlotWinService::OnShowResultCommand(state);
  bool hasBonus = HasBonus(*output);
  slotView->ShowWinAnimation(output->CumulWin, static_cast<float>(slotView->PlayedBet()), output->AwardsFreeSpins(),
                             Step([this, hasBonus](bool) { OnShowWinAnimation(hasBonus); }));
}

// The win stands before the machine moves on: a bonus that is over at once has the last word on it.
void LineWinService::OnShowWinAnimation(bool hasBonus) {
  dataStorage->SetWin(WinByNow(), View()->HasCelebrated());
  CoAfterWin(hasBonus);
}

Routine LineWinService::CoAfterWin(bool hasBonus) {
  LineOutputPtr result = output;
  co_await View()->Steps().CoPlay(When::AfterLines, result);
  Step([&] {
    if (double win = WinByNow(); !hasBonus && win != dataStorage->Win()) dataStorage->SetWin(win);
    SlotWinService::OnShowWinAnimation(hasBonus);
    if (!hasBonus && result->FsLeft <= 0) ShowWinLines(SlotWinLineAnimationType::Lazy, nullptr);
  })();
}

// What lines show has been won, whether or not the casino counts features among their win.
double LineWinService::WinByNow() const {
  Decimal still = Decimal(View()->Steps().StillToWin(*output)),
          lines = Decimal(View()->WonBefore()) + SumOf(output->LineWins);
  double now = (Decimal(StoredWin(*output)) - still).ToDouble();
  if (!output->Special || !output->SpinLineWin) return now;
  return std::max(now, std::min(lines.ToDouble(), (Decimal(output->CumulWin) - still).ToDouble()));
}

// Without a win there is nothing to show, and the one of the round before is over.
void LineWinService::OnResetCommand(SlotStateMachineState state) {
  SlotWinService::OnResetCommand(state);
  dataStorage->SetWin(WinByNow());
}

// ---- the bonus

void LineMiniGameService::OnPlayBonusGame(SlotStateMachineState state) {
  SlotMiniGameService::OnPlayBonusGame(state);
  output = View()->Output();
  slotView->PlayBonusGame(output, Step([this] {
                            dataStorage->SetWin(WinAfterBonus(*output));
                            OnTransitionActions(AfterBonus(*output));
                          }));
}

void LineMiniGameService::OnBonusGameFinished(SlotStateMachineState) { dataStorage->SetWin(output->CumulWin); }

void LineMiniGameService::OnShowWinLinesAfterBonusGame(SlotStateMachineState) {
  View()->ShowWinLines(output->LineWins, SlotWinLineAnimationType::Full,
                       Step([this] { OnTransitionActions(Command::ShowResultAfterBonusGame); }));
}

void LineMiniGameService::OnShowResultAfterBonusGame(SlotStateMachineState) {
  slotView->ShowWinAnimation(output->CumulWin, static_cast<float>(slotView->PlayedBet()), false,
                             Step([this](bool) { OnTransitionActions(Command::Reset); }));
}

}  // namespace slots
