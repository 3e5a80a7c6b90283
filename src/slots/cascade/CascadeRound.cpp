#include "slots/cascade/CascadeRound.h"

#include "play/panel/BetView.h"
#include "slots/cascade/CascadeBoardRunner.h"
#include "slots/cascade/CascadeSlotView.h"

namespace slots {
namespace {
const Component::Known<CascadeRound> known;
}

Routine CascadeRound::CoKeepSpinning() {
  do co_await NextFrame();
  while (!slotView->AreAllReelsStarted());
}

Routine CascadeRound::CoBeforeStop() {
  if (hud) hud->LetStop(State() == SlotStateMachineState::StopAnimation);
  co_await LineRound::CoBeforeStop();
  if (hud) hud->LetStop(false);
}

void CascadeRound::StopAtOnce() {
  slotView->As<CascadeSlotView>().Runner().Finish();
  LineRound::StopAtOnce();
}

}  // namespace slots
