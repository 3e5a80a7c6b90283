#pragma once
#include "engine/base/Enum.h"
#include "engine/base/Event.h"

namespace slots {

NAMED_ENUM(SlotStateMachineState, Idle = 0, Spin = 1, SpinWithReceivedData = 2, StopAnimation = 3, Anticipation = 4,
           StopImmediateAnimation = 5, Stopped = 6, WinLineAnimation = 7, WinShown = 8, BonusGame = 9,
           AnotherWinAnimation = 10)

NAMED_ENUM(TransitionCommand, Play = 0, ReceiveData = 1, ShowStopAnimation = 2, Anticipate = 3,
           ReturnToStopAnimation = 4, StopImmediate = 5, Stop = 6, ShowWinLines = 7, ShowResult = 8,
           ShowResultAfterBonusGame = 9, PlayBonusGame = 10, Reset = 11, ShowAnotherWin = 12)

struct StateTransition {
  SlotStateMachineState state;
  TransitionCommand command;
  friend bool operator==(const StateTransition&, const StateTransition&) = default;
};

// What happens on a transition, by (state, command); it is told the state that was entered.
using TransitionAction = std::function<void(SlotStateMachineState)>;
using TransitionActions = std::vector<std::pair<StateTransition, TransitionAction>>;

// Walks one spin from the click back to idle. A command that the current state doesn't know is ignored. Handlers may
// issue further commands: what they do afterwards runs with the machine further on.
class SlotStateMachine {
 public:
  void MoveNext(TransitionCommand command);
  SlotStateMachineState GetNext(TransitionCommand command) const;  // the current one when the command doesn't fit
  SlotStateMachineState CurrentState() const { return currentState; }
  void GiveUp();  // to idle from wherever it is, and everybody is told
  void ResetState() { currentState = SlotStateMachineState::Idle; }  // tells nobody
  void SetTransitionActions(TransitionActions actions) { transitionActions = std::move(actions); }

  Event<SlotStateMachineState, SlotStateMachineState> StateChanged;  // before, now
  Event<> StepFailed;  // the action of a transition has thrown: nobody will ask for the next one

 private:
  SlotStateMachineState currentState = SlotStateMachineState::Idle;
  TransitionActions transitionActions;
};

}  // namespace slots
