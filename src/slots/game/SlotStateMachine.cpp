#include "slots/game/SlotStateMachine.h"

#include <fmt/format.h>

#include "engine/base/Log.h"

namespace slots {
namespace {

using enum SlotStateMachineState;
using Command = TransitionCommand;

constexpr struct {
  SlotStateMachineState from;
  Command command;
  SlotStateMachineState to;
} transitions[] = {
    {Idle, Command::Play, Spin},
    {Spin, Command::ReceiveData, SpinWithReceivedData},
    {SpinWithReceivedData, Command::ShowStopAnimation, StopAnimation},
    {SpinWithReceivedData, Command::StopImmediate, StopImmediateAnimation},
    {SpinWithReceivedData, Command::Stop, Stopped},
    {SpinWithReceivedData, Command::PlayBonusGame, BonusGame},
    {StopAnimation, Command::Anticipate, Anticipation},
    {StopAnimation, Command::StopImmediate, StopImmediateAnimation},
    {StopAnimation, Command::Stop, Stopped},
    {StopAnimation, Command::PlayBonusGame, BonusGame},
    {Anticipation, Command::Anticipate, Anticipation},
    {Anticipation, Command::ReturnToStopAnimation, StopAnimation},
    {Anticipation, Command::StopImmediate, StopImmediateAnimation},
    {Anticipation, Command::Stop, Stopped},
    {StopImmediateAnimation, Command::Stop, Stopped},
    {StopImmediateAnimation, Command::PlayBonusGame, BonusGame},
    {Stopped, Command::ShowWinLines, WinLineAnimation},
    {Stopped, Command::ShowResult, WinShown},
    {Stopped, Command::ShowAnotherWin, AnotherWinAnimation},
    {Stopped, Command::PlayBonusGame, BonusGame},
    {Stopped, Command::Reset, Idle},
    {WinLineAnimation, Command::ShowResult, WinShown},
    {WinLineAnimation, Command::ShowResultAfterBonusGame, WinShown},
    {WinLineAnimation, Command::PlayBonusGame, BonusGame},
    {WinLineAnimation, Command::Reset, Idle},
    {WinShown, Command::PlayBonusGame, BonusGame},
    {WinShown, Command::Reset, Idle},
    {BonusGame, Command::ShowWinLines, WinLineAnimation},
    {BonusGame, Command::ShowResultAfterBonusGame, WinShown},
    {BonusGame, Command::Reset, Idle},
    {AnotherWinAnimation, Command::ShowResult, WinShown},
};

}  // namespace

SlotStateMachineState SlotStateMachine::GetNext(TransitionCommand command) const {
  for (const auto& one : transitions)
    if (one.from == currentState && one.command == command) return one.to;
  return currentState;
}

void SlotStateMachine::MoveNext(TransitionCommand command) {
  SlotStateMachineState next = GetNext(command);
  if (next == currentState) return;
  StateTransition key{currentState, command};
  currentState = next;
  MQLogger::Log(fmt::format("{} -> {} -> {}", NameOf(key.state), NameOf(command), NameOf(next)));
  StateChanged.Raise(key.state, next);
  for (const auto& [transition, action] : transitionActions)
    if (transition == key) {
      TransitionAction run = action;  // the table may be replaced while it runs
      if (!Guarded("transition of a slot", [&] { run(next); })) StepFailed.Raise();
      return;
    }
}

void SlotStateMachine::GiveUp() {
  SlotStateMachineState previous = std::exchange(currentState, SlotStateMachineState::Idle);
  if (previous != currentState) StateChanged.Raise(previous, currentState);
}

}  // namespace slots
