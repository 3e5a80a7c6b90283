/*
 * Keeps the books of coroutines that wait across frames. Begin enters the shared state in the
 * world's list and counts it in its owner, await_suspend writes down what is waited for, and
 * IsReady tells from that whether the wait is over. End clears `running` and takes the count back.
 */
#include "engine/scene/Routine.h"

#include "engine/scene/StopAll.h"
#include "engine/scene/World.h"

namespace engine {
namespace {
constexpr double failed = -1;  // no pause ends then
}

void RoutineState::End() {
  // The exchange lets the owner's count drop once, however often End is called.
  if (!std::exchange(running, false)) return;
  if (Component* component = owner) --component->routines;
}

bool RoutineState::IsReady(bool endOfFrame) const {
  const Clocks& time = Time();
  if ((wait == Wait::EndOfFrame) != endOfFrame) return false;
  if (wait == Wait::EndOfFrame) return true;
  if (wait == Wait::Other) return !other || !other->running;
  // The two kinds of wait above skip this check and may end in the frame in which they began.
  if (time.frame <= since) return false;
  switch (wait) {
    case Wait::GameTime:
      return time.game >= due;
    case Wait::RealTime:
      return time.real >= due;
    case Wait::Until:
      return until();
    default:
      return true;
  }
}

void Routine::Stop() const {
  if (state) state->End();
}

void StopAll(const Routine& routine) {
  for (auto next = routine.State(); next && next->running;) {
    auto one = std::exchange(next, next->wait == RoutineState::Wait::Other ? next->other : nullptr);
    one->End();
  }
}

void ShortenPause(const Routine& routine, double seconds) {
  std::shared_ptr<RoutineState> inner = routine.State();
  while (inner && inner->running && inner->wait == RoutineState::Wait::Other && inner->other) inner = inner->other;
  // Just a pause in game time is shortened, and the earlier end wins: with 5 seconds left and 2
  // given it becomes 2, with 1 left it stays 1.
  if (inner && inner->running && inner->wait == RoutineState::Wait::GameTime)
    inner->due = std::min(inner->due, Time().game + seconds);
}

void Waiting::await_suspend(std::coroutine_handle<Routine::promise_type> frame) {
  RoutineState& state = *frame.promise().state;
  const Clocks& time = Time();
  state.wait = kind;
  state.since = time.frame;
  state.due = seconds + (kind == RoutineState::Wait::RealTime ? time.real : time.game);
  state.until = std::move(until);
  state.other = std::move(other);
  state.executing = false;
}

void Routine::promise_type::Begin(Component& owner) {
  state->frame = std::coroutine_handle<promise_type>::from_promise(*this);
  state->owner = &owner;
  World::Current().routines.push_back(state);
  if (owner.IsGone() || !owner.IsActive()) {
    MQLogger::LogWarning("a routine of " + Component::NameOfClass(owner) + " was not started: its object is inactive");
    // Not through End(): the owner's count hasn't gone up yet. Start then reads this flag and
    // keeps the body from running.
    state->running = false;
    return;
  }
  state->executing = true;
  ++owner.routines;
}

void Routine::promise_type::unhandled_exception() {
  Component* owner = state->owner;
  LogCaught("routine of " + (owner ? Component::NameOfClass(*owner) : "something gone"),
            std::source_location::current());
  // final_suspend clears `running` next; this mark lets HasFailed tell a throw from a normal end.
  state->due = failed;
}

bool HasFailed(const Routine& routine) {
  return routine.State() && !routine.IsRunning() && routine.State()->due == failed;
}

}  // namespace engine
