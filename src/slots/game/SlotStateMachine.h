#pragma once
#include "engine/base/Enum.h"
#include "engine/base/Event.h"

namespace slots {

NAMED_ENUM(SlotStateMachineState, Idle = 0, Spin = 1, SpinWithReceivedData = 2, StopAnimation = 3, Anticipation = 4,
           StopImmediateAnimation = 5, Stopped = 6, WinLineAnimation = 7, WinShown = 8, BonusGame = 9)

NAMED_ENUM(TransitionCommand, Play = 0, ReceiveData = 1, ShowStopAnimation = 2, Anticipate = 3,
           ReturnToStopAnimation = 4, StopImmediate = 5, Stop = 6, ShowWinLines = 7, ShowResult = 8, PlayBonusGame = 10,
           Reset = 11)

// Says how far a spin is, from the click back to idle. A command that the current state doesn't know is ignored.
class SlotStateMachine {
 public:
  bool MoveNext(TransitionCommand command);  // whether it fits
  SlotStateMachineState CurrentState() const { return currentState; }
  void GiveUp();                                                     // to idle from any state; raises its events
  void ResetState() { currentState = SlotStateMachineState::Idle; }  // without events

  Event<TransitionCommand> CommandTaken;
  Event<SlotStateMachineState, SlotStateMachineState> StateChanged;  // before, now

 private:
  SlotStateMachineState currentState = SlotStateMachineState::Idle;
};

}  // namespace slots
