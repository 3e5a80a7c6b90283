#include "slots/kit/round/Suspense.h"

#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<Suspense> known;

ReelsSpinner& Reels(const LineSlotView& view) { return dynamic_cast<ReelsSpinner&>(*view.ReelsSpinner()); }
}  // namespace

LineSlotView* Suspense::View() const { return GetInParents<LineSlotView>(); }

void Suspense::Begin() {
  prizes = scatters = 0;
  greetedUntil = 0;
}

void Suspense::Await(int reel) {
  Reels(*View()).ShownReel(reel)->ShowReelAnticipationAnimation();
  View()->PlaySound("Anticipation", false, reel);
  Shine(true);
}

void Suspense::Shine(bool on) {
  if (!light || light->IsActive() == on) return;
  if (on) light->Activate({});
  else light->Deactivate();
}

void Suspense::End() {
  View()->Sounds().Stop("Anticipation");
  Shine(false);
}

// Those that are one land with one sound.
void Suspense::HearStop(int reel) {
  if (Reels(*View()).FirstOf(reel) == reel) CoHearStop(reel);
}

Routine Suspense::CoHearStop(int reel) {
  co_await Seconds(soundDelay);
  if (std::exchange(stopHeard, Time().game) == Time().game) co_return;  // stopped by hand all land at once
  View()->Sounds().TakeTurn("Reel_Stop", reel);
  View()->PlaySound("Reel_Stop", true, reel);
}

// As many scatters as make a feature.
bool Suspense::MayStillCome(int reel) const {
  LineSlotView& view = *View();
  LineOutputPtr result = view.Output();
  int possible = view.ReelsSpinner()->ReelsCount() - reel - 1;
  for (int i = 0; i <= reel && result; ++i) possible += view.ScattersOn(*result, i);
  return possible > view.AwaitedFrom();
}

bool Suspense::Greets(const SlotIcon& symbol, int reel) const {
  LineSlotView& view = *View();
  LineOutputPtr result = view.Output();
  bool isInVain = !result || !(result->HasBonus() || view.Steps().AreDue(When::WithBonus, *result));
  const SlotGameConfig& config = *view.Config();
  bool isScatter = config.IsScatter(symbol.Id), usual = symbol.Greeting == SymbolGreeting::Usual
                                                            ? isScatter || view.IsPrize(symbol.Id)
                                                            : symbol.Greeting != SymbolGreeting::None;
  usual = usual && (symbol.GreetedLast || reel % config.reelsAmount != config.reelsAmount - 1) &&
          (symbol.GreetedInVain || !isInVain) && (greetsLost || !isScatter || MayStillCome(reel));
  return view.Rules().Greets(symbol.Id, reel, usual);
}

void Suspense::Greet(int index, bool isForced) {
  LineSlotView& view = *View();
  ReelsSpinner& spinner = Reels(view);
  ReelBase* reel = spinner.ShownReel(index);
  bool isGiant = reel != spinner.ReelAt(index);
  if (isGiant && index != spinner.Lead()) return;
  int width = view.Config()->reelsAmount;
  bool isGreeted = !isForced || greetsForced;
  for (int row = 0; row < (isGiant ? 1 : view.RowsOn(index)); ++row) {
    if (!isGiant && spinner.ShownReel(index, row) != reel) continue;
    const SlotIcon* symbol = reel->GetSymbolInfo(row);
    if (!symbol || !Greets(*symbol, index)) continue;
    bool isPrize = view.IsPrize(symbol->Id);
    if (isGreeted && symbol->Greeting != SymbolGreeting::Heard) {
      reel->ShowWinAnimationWithTwin(row, SlotWinLineAnimationType::Short, true);
      if (!isPrize) reel->PlayBurst(row);
    }
    if (isGreeted && isPrize && index % width == width - 1)
      greetedUntil = Time().game + static_cast<double>(lastPrizePause);
    if (symbol->Greeting == SymbolGreeting::Moving) continue;
    const bool isWild = symbol->SymbolType == SlotSymbolType::Wild && view.Sounds().names.Has("Scatter_Wild_{1}");
    if (!isPrize && isGreeted)
      view.PlaySound(isWild ? "Scatter_Wild_{1}" : "Scatter_{1}", true, view.ScatterSound(index));
    if (isPrize && (++prizes, !isForced)) view.PlaySound("Prize_{1}", true, std::min(prizes - 1, 5));
  }
  if (isForced && hearsForced && prizes > 0 && !spinner.TurningReels())
    view.PlaySound("Prize_{1}", true, std::min(prizes - 1, 5));
}

}  // namespace slots
