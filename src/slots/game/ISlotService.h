#pragma once
#include "slots/game/SlotStateMachine.h"

namespace slots {

class SlotDataStorage;

// Carries a part of a spin: acts on the transitions it names and asks for the next one.
class ISlotService {
 public:
  virtual ~ISlotService() = default;
  virtual void Init(SlotDataStorage* storage) = 0;  // fills the table
  virtual const TransitionActions& Transitions() const = 0;
  virtual void OnStateChanged(SlotStateMachineState previous, SlotStateMachineState now) = 0;

  Event<TransitionCommand> ServiceActionCompleted;
  Event<> StepFailed;  // nobody will ask for the next transition
};

}  // namespace slots
