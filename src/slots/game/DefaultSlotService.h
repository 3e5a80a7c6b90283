#pragma once
#include "engine/scene/Component.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/game/SlotStateMachine.h"

namespace slots {

class SlotView;

// The base of all slot services.
class DefaultSlotService : public Component {
 public:
  virtual void Init(SlotDataStorage* storage) { dataStorage = storage; }  // fills the table
  const TransitionActions& Transitions() const { return transitionActions; }
  void OnStateChanged(SlotStateMachineState previous, SlotStateMachineState now);

  SlotStateMachineState PrevState() const { return prevState; }
  SlotStateMachineState NewState() const { return newState; }

  Event<TransitionCommand> ServiceActionCompleted;
  Event<> StepFailed;  // nobody will ask for the next transition

 protected:
  // The machine has moved on since this state was entered.
  bool IsStopped(SlotStateMachineState state) const { return state != newState; }
  void OnTransitionActions(TransitionCommand command) { ServiceActionCompleted.Raise(command); }
  // What the view calls once it has shown something. A game's own code in it may fail: then the round ends.
  template <class F> auto Step(F run) {
    return [this, run](auto... args) {
      if (!Guarded("a step of a slot", [&] { run(args...); })) StepFailed.Raise();
    };
  }

  // On(Idle, Play, &SpinReelsService::OnPlayCommand): runs the override, if there is one. The first to name a key wins.
  template <class S>
  void On(SlotStateMachineState state, TransitionCommand command, void (S::*handler)(SlotStateMachineState)) {
    transitionActions.push_back({{state, command}, [self = static_cast<S*>(this), handler](SlotStateMachineState now) {
                                   (self->*handler)(now);
                                 }});
  }

  Ref<SlotView> slotView = field("slotView");
  SlotDataStorage* dataStorage = nullptr;  // of the slot game on whose object this service stands
  std::shared_ptr<const PlaySlotStyleGameResponse> convertedResponse;  // of the current spin

 private:
  SlotStateMachineState prevState = SlotStateMachineState::Idle, newState = SlotStateMachineState::Idle;
  TransitionActions transitionActions;
};

}  // namespace slots
