#include "slots/kit/wheels/WheelAward.h"

#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<WheelAward> known;
}

Routine WheelAward::CoPlay(LineOutputPtr result) {
  if (!result->Special) co_return;
  if (!sound.empty() && !View()->IsFreeSpins()) View()->PlaySound(sound);
  co_await wheel->CoDraw(View()->IsFreeSpins() ? "free" : "base", std::to_string(result->Special->FsWin),
                         result->Special->WheelStop);
}

void WheelAward::Stop() {
  SpinFeature::Stop();
  wheel->CloseFast();
}

}  // namespace slots
