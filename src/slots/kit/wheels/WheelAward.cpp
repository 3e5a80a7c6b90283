#include "slots/kit/wheels/WheelAward.h"

namespace slots {
namespace {
const Component::Known<WheelAward> known("WheelAward");
}

void WheelAward::DestroyGame() {
  FreeSpinAward::DestroyGame();
  if (wheel) wheel->CloseFast();
}

Routine WheelAward::CoFirstAward() {
  co_await CoWheel(false);
  co_await FreeSpinAward::CoFirstAward();
}

Routine WheelAward::CoAdditionalAward() {
  co_await CoWheel(true);
  co_await FreeSpinAward::CoAdditionalAward();
}

// The sector that wins says what was won, whatever the game's own list says.
Routine WheelAward::CoWheel(bool isStarted) {
  int stop = output && output->Special ? output->Special->WheelStop : -1;
  if (!wheel || !sectors || stop < 0) co_return;
  std::vector<std::string> texts;
  for (int spins : isStarted ? sectors->wheel.free : sectors->wheel.base) texts.push_back(std::to_string(spins));
  if (static_cast<size_t>(stop) < texts.size()) texts[static_cast<size_t>(stop)] = std::to_string(fsWin);
  co_await wheel->CoOpen(texts);
  co_await wheel->CoTurn(stop);
  co_await wheel->CoClose();
}

}  // namespace slots
