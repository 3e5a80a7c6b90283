#include "slots/kit/wheels/WheelAward.h"

#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<WheelAward> known("WheelAward");
}

Routine WheelAward::CoPlay(LineOutputPtr result) {
  if (!result->Special) co_return;
  wheel->Prizes()->Show(View()->IsInSeries() ? "free" : "base");
  int stop = wheel->Prizes()->Find(std::to_string(result->Special->FsWin), result->Special->WheelStop);
  if (stop < 0) co_return;
  co_await wheel->CoOpen();
  co_await wheel->CoTurn(stop);
  co_await wheel->CoClose();
}

void WheelAward::Stop() {
  SpinFeature::Stop();
  wheel->CloseFast();
}

}  // namespace slots
