#include "slots/game/DefaultSlotService.h"

namespace slots {

void DefaultSlotService::OnStateChanged(SlotStateMachineState previous, SlotStateMachineState now) {
  prevState = previous;
  newState = now;
}

}  // namespace slots
