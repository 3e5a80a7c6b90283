#pragma once
#include <coroutine>
#include <memory>

#include "engine/scene/Routine.h"

namespace engine {

// Lets a routine wait for a callback. It goes on within that call:
//
//   Call closed;
//   popup->Show(closed);
//   co_await closed;
class Call {
 public:
  void operator()() const;
  bool IsMade() const { return !state->running; }

  bool await_ready() const { return IsMade(); }
  void await_suspend(std::coroutine_handle<Routine::promise_type> frame) const;
  void await_resume() const {}

 private:
  struct State : RoutineState {
    std::weak_ptr<RoutineState> waiter;
  };
  std::shared_ptr<State> state = std::make_shared<State>();
};

}  // namespace engine
