#include "slots/kit/prizes/CellStrips.h"

#include "slots/kit/cells/Flight.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<CellStrips> known;
}

void CellStrips::OnCreate() { view = GetInParents<LineSlotView>(); }

CellStrips::Strip& CellStrips::Over(int cell) {
  Strip& one = strips[cell];
  if (!one.strip) {
    one.strip = strip.Build<PrizeStrip>(Host());
    one.motion = one.strip->GetInParents<TweenAnimation>();
  }
  return one;
}

Routine CellStrips::CoReveal(int cell, StripItem stop, StripItem leaves) {
  auto [reel, row] = view->Board().ReelAndRow(cell);
  SymbolContainer* under = reel ? reel->GetTwinSymbol(row) : nullptr;
  if (!under) co_return;
  Strip one = Over(cell);
  one.motion->Host()->SetActive(true);
  one.motion->Host()->SetWorldPosition(under->Host()->WorldCenter());
  one.strip->Fill();
  co_await CoMove(one.motion, "open");
  view->PlaySound("Scroller");
  co_await one.strip->CoRun(std::move(stop));
  view->Sounds().Stop("Scroller");
  view->PlaySound("Scroller_Stop");
  reel->UpdateSymbolData(row, leaves.symbol, leaves.prize);
  co_await CoMove(one.motion, "stop");
  co_await CoMove(one.motion, "close");
  one.motion->Host()->SetActive(false);
}

// If a tap cuts the pause short, the animation jumps to its end.
Routine CellStrips::CoMove(Ref<TweenAnimation> motion, std::string id) {
  motion->Play(id);
  co_await Seconds(motion->Duration(id));
  motion->Complete(id);
}

void CellStrips::Clear() {
  StopRoutines();
  for (auto& [cell, one] : strips) {
    if (!one.strip) continue;
    one.strip->Halt();
    one.motion->StopAll();
    one.motion->Host()->SetActive(false);
  }
  view->Sounds().Stop("Scroller");
}

}  // namespace slots
