#include "slots/kit/wheels/WheelAward.h"

#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<WheelAward> known("WheelAward");
}

// The sector that wins says what was won, whatever the game's own list says.
Routine WheelAward::CoPlay(LineOutputPtr result) {
  int stop = result->Special ? result->Special->WheelStop : -1;
  if (stop < 0) co_return;
  std::vector<std::string> texts;
  for (int spins : View()->IsInSeries() ? sectors->wheel.free : sectors->wheel.base) texts.push_back(std::to_string(spins));
  if (static_cast<size_t>(stop) < texts.size()) texts[static_cast<size_t>(stop)] = std::to_string(result->Special->FsWin);
  co_await wheel->CoOpen(texts);
  co_await wheel->CoTurn(stop);
  co_await wheel->CoClose();
}

void WheelAward::Stop() {
  SpinFeature::Stop();
  wheel->CloseFast();
}

}  // namespace slots
