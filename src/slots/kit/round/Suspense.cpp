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
  View()->PlaySound("Anticipation", false);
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

void Suspense::Greet(int index, bool isForced) {
  LineSlotView& view = *View();
  ReelsSpinner& spinner = Reels(view);
  ReelBase* reel = spinner.ShownReel(index);
  bool isGiant = reel != spinner.ReelAt(index);
  if (isGiant && index != spinner.Lead()) return;
  int width = view.Config()->reelsAmount;
  for (int row = 0; row < (isGiant ? 1 : view.RowsOn(index)); ++row) {
    if (!isGiant && spinner.ShownReel(index, row) != reel) continue;
    const SlotIcon* symbol = reel->GetSymbolInfo(row);
    bool isPrize = symbol && view.IsPrize(symbol->Id);
    if (!symbol || !(isPrize ? !isForced || greetsForced : view.IsCelebrated(symbol->Id, index))) continue;
    reel->ShowWinAnimationWithTwin(row, SlotWinLineAnimationType::Short, true);
    if (isPrize) {
      if (index % width == width - 1) greetedUntil = Time().game + static_cast<double>(lastPrizePause);
      if (++prizes; !isForced) view.PlaySound("Prize_{1}", true, std::min(prizes - 1, 5));
      continue;
    }
    view.PlaySound("Scatter_{1}", true, view.ScatterSound(index));
    reel->PlayBurst(row);
  }
  // Stopped by hand all land at once: one sound for them.
  if (isForced && greetsForced && prizes > 0 && !spinner.TurningReels())
    view.PlaySound("Prize_{1}", true, std::min(prizes - 1, 5));
}

}  // namespace slots
