/*
 * The first invocation of a call resumes the routine that waits for it, before returning; later
 * ones do nothing.
 */
#include "engine/scene/Call.h"

#include "engine/scene/Component.h"

namespace engine {

void Call::operator()() const {
  if (!std::exchange(state->running, false)) return;
  auto waiter = state->waiter.lock();
  if (!waiter || !waiter->running || waiter->executing) return;
  // A waiter whose owner is gone or inactive ends here instead of going on.
  if (Component* owner = waiter->owner; !owner || !owner->IsActive()) return waiter->End();
  waiter->executing = true;
  waiter->frame.resume();
}

void Call::await_suspend(std::coroutine_handle<Routine::promise_type> frame) const {
  state->waiter = frame.promise().state;
  Waiting{RoutineState::Wait::Other, 0, {}, state}.await_suspend(frame);
}

}  // namespace engine
