#pragma once
#include "engine/base/Enum.h"
#include "engine/base/Event.h"

namespace slots {

NAMED_ENUM(SlotStateMachineState, Idle = 0, Spin = 1, SpinWithReceivedData = 2, StopAnimation = 3, Anticipation = 4,
           StopImmediateAnimation = 5, Stopped = 6, WinLineAnimation = 7, WinShown = 8, BonusGame = 9)

NAMED_ENUM(TransitionCommand, Play = 0, ReceiveData = 1, ShowStopAnimation = 2, Anticipate = 3,
           ReturnToStopAnimation = 4, StopImmediate = 5, Stop = 6, ShowWinLines = 7, ShowResult = 8, PlayBonusGame = 10,
           Reset = 11)

// The states of a spin, from the click back to idle. A command that doesn't fit the current state is ignored.
class SlotStateMachine {
 public:
  bool MoveNext(TransitionCommand command);  // returns whether the command fits the state
  SlotStateMachineState CurrentState() const { return currentState; }
  void GiveUp();                                                     // goes to idle from any state, with events
  void ResetState() { currentState = SlotStateMachineState::Idle; }  // the same without events

  Event<TransitionCommand> CommandTaken;
  Event<SlotStateMachineState, SlotStateMachineState> StateChanged;  // with the state before and the new one

 private:
  SlotStateMachineState currentState = SlotStateMachineState::Idle;
};

}  // namespace slots
