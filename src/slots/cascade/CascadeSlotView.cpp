#include "slots/cascade/CascadeSlotView.h"

#include "slots/cascade/CascadeBoardRunner.h"

namespace slots {
namespace {
const Component::Known<CascadeSlotView> known;
const Component::Known<CascadeRules> rules;
using enum SlotWinLineAnimationType;
}  // namespace

CascadeSlotView::CascadeSlotView() = default;
CascadeSlotView::~CascadeSlotView() = default;
CascadeBoardRunner& CascadeSlotView::Runner() const { return *runner; }

void CascadeSlotView::OnStart() {
  LineSlotView::OnStart();
  runner = GetBelow<CascadeBoardRunner>(Inactive::Include);
}

void CascadeSlotView::SetFinalSymbols(const Param& output, std::function<void(int)> callback) {
  if (auto* result = output.Get<LineOutputPtr>())
    runner->Begin(std::dynamic_pointer_cast<const CascadeOutput>(*result));
  LineSlotView::SetFinalSymbols(output, std::move(callback));
}

std::vector<float> CascadeRules::Stops(const LineOutput&, std::vector<float>) const {
  return View()->ReelsSpinner()->StopTimeDelays();
}

void CascadeSlotView::EndFreeSpins() {
  if (totalHasMusic && ShowsTotal()) reading = CoReadTotal();
  LineSlotView::EndFreeSpins();
}

Routine CascadeSlotView::CoReadTotal() {
  music->Hold();
  while (ShowsTotal()) co_await NextFrame();
  music->GoOn();
  OnTotalRead();
}

void CascadeSlotView::CountSpin(Decimal won) {
  winTracker->Turn(this);
  winTracker->CountTo(won);
}

Routine CascadeSlotView::CoShowWins(CascadeStep step) {
  if (step.Removed.empty()) co_return;
  Celebrates.Raise(true);
  PlaySound("Winline");
  for (int cell : step.Removed)
    if (auto [reel, row] = Board().ReelAndRow(cell); reel)
      reel->ShowWinAnimationWithTwin(row, Full, ReelBoard::winColor, 0, true);
  co_await Seconds(config->GetWinTime(Full));
}

}  // namespace slots
