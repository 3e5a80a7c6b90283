/*
 * Decides which command may move a spin on from its present state, and tells listeners of each
 * change. `MoveNext` looks for a row with both the command and the state, and without one returns
 * false and changes nothing. `GiveUp` needs no row: it leads to Idle from any state, which ends a
 * round that has failed.
 */
#include "slots/game/SlotStateMachine.h"

#include <fmt/format.h>

#include "engine/base/Log.h"

namespace slots {
namespace {

using enum SlotStateMachineState;
using Command = TransitionCommand;

// No pair of command and state stands in two rows, so their order doesn't matter; keep it so, as
// the first match wins. Reset has three rows only for their remarks. A won spin can take Play,
// ReceiveData, ShowStopAnimation, Stop, ShowWinLines, ShowResult and Reset, which brings it from
// Idle back to Idle.
constexpr struct {
  Command command;
  std::initializer_list<SlotStateMachineState> from;
  SlotStateMachineState to;
  const char* remark = nullptr;
} transitions[] = {
    {Command::Play, {Idle}, Spin, "Reels start spinning... Zu-zu-zuuuuu..."},
    {Command::ReceiveData, {Spin}, SpinWithReceivedData, "Reels've got dataaaaaaaaa..."},
    {Command::ShowStopAnimation, {SpinWithReceivedData}, StopAnimation, "Reels start stopping... Dzzzzbzzzzz"},
    {Command::Anticipate, {StopAnimation}, Anticipation},
    {Command::ReturnToStopAnimation, {Anticipation}, StopAnimation, "Reels start stopping... Dzzzzbzzzzz"},
    {Command::StopImmediate,
     {SpinWithReceivedData, StopAnimation, Anticipation},
     StopImmediateAnimation,
     "Reels start immediately stopping... Shhhhhhh"},
    {Command::Stop,
     {SpinWithReceivedData, StopAnimation, Anticipation, StopImmediateAnimation},
     Stopped,
     "Reels finally stopped... Hoorayyyy"},
    {Command::ShowWinLines, {Stopped, BonusGame}, WinLineAnimation},
    {Command::ShowResult, {Stopped, WinLineAnimation}, WinShown, "You won!!!! Yoooo"},
    {Command::PlayBonusGame,
     {SpinWithReceivedData, StopAnimation, StopImmediateAnimation, Stopped, WinLineAnimation, WinShown},
     BonusGame,
     "Bonus game is started!"},
    {Command::Reset, {Stopped, WinLineAnimation}, Idle, "You won nothing!!!! Just try again"},
    {Command::Reset, {WinShown}, Idle, "Play again!"},
    {Command::Reset, {BonusGame}, Idle, "Bonus game is over"},
};

}  // namespace

bool SlotStateMachine::MoveNext(TransitionCommand command) {
  const auto* next = std::ranges::find_if(transitions, [&](const auto& one) {
    return one.command == command && std::ranges::count(one.from, currentState);
  });
  if (next == std::end(transitions)) return false;
  // The state changes before the events, so a listener that asks for it or gives the next command
  // starts from the new one.
  SlotStateMachineState previous = std::exchange(currentState, next->to);
  MQLogger::Log(fmt::format("{} -> {} -> {}", NameOf(previous), NameOf(command), NameOf(next->to)));
  if (next->remark) MQLogger::Log(next->remark);
  CommandTaken.Raise(command);
  // Passes the row's state, not `currentState`, which a listener of `CommandTaken` may have moved
  // on already.
  StateChanged.Raise(previous, next->to);
  return true;
}

void SlotStateMachine::GiveUp() {
  SlotStateMachineState previous = std::exchange(currentState, SlotStateMachineState::Idle);
  // Silent if the machine was idle before: `SlotGame` finishes the round whenever it hears of
  // Idle, and must not do so twice.
  if (previous != currentState) StateChanged.Raise(previous, currentState);
}

}  // namespace slots
