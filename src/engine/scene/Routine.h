#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/base/Ref.h"

namespace engine {

class Component;

// A routine waits across frames. It is a member function of a component that returns Routine:
//
//   Routine Blink(int times) { while (times--) { Toggle(); co_await Seconds(0.2f); } }
//
// Calling it runs it at once up to its first wait. It ends when its component is destroyed or switched off, and never
// starts on an inactive one. It may stop itself, and still runs on to its next wait. What it throws is logged.
// Parameters go by value; no lambda can be a routine: both are refused by the compiler.
struct RoutineState {
  enum class Wait { None, Frame, EndOfFrame, GameTime, RealTime, Until, Other };

  std::coroutine_handle<> frame;
  Ref<Component> owner;
  bool running = true;     // it has not ended, failed or been stopped
  bool executing = false;  // right now, further down the stack
  Wait wait = Wait::None;
  uint64_t since = 0;  // the frame in which the wait began: it never ends in the same one
  double due = 0;
  std::function<bool()> until;
  std::shared_ptr<RoutineState> other;

  void End();
  bool IsReady(bool endOfFrame) const;
};

class Routine {
 public:
  struct promise_type;
  Routine() = default;
  bool IsRunning() const { return state && state->running; }
  void Stop() const;
  const std::shared_ptr<RoutineState>& State() const { return state; }

 private:
  explicit Routine(std::shared_ptr<RoutineState> s) : state(std::move(s)) {}
  std::shared_ptr<RoutineState> state;
};

// ---- what a routine can wait for
struct Waiting {
  RoutineState::Wait kind = RoutineState::Wait::Frame;
  double seconds = 0;
  std::function<bool()> until;
  std::shared_ptr<RoutineState> other;

  bool await_ready() const { return kind == RoutineState::Wait::Other && (!other || !other->running); }
  void await_suspend(std::coroutine_handle<Routine::promise_type> frame);
  void await_resume() const {}
};
inline Waiting NextFrame() { return {}; }
inline Waiting EndOfFrame() { return {RoutineState::Wait::EndOfFrame}; }
// Game time: scaled, may stand still.
inline Waiting Seconds(double time) { return {RoutineState::Wait::GameTime, time}; }
inline Waiting RealSeconds(double time) { return {RoutineState::Wait::RealTime, time}; }
inline Waiting Until(std::function<bool()> condition) {  // asked once a frame, first in the next one
  return {RoutineState::Wait::Until, 0, std::move(condition)};
}
inline Waiting operator co_await(const Routine& other) { return {RoutineState::Wait::Other, 0, {}, other.State()}; }

struct Routine::promise_type {
  std::shared_ptr<RoutineState> state = std::make_shared<RoutineState>();

  template <class C, class... Args> explicit promise_type(C& owner, Args&&...) { Begin(owner); }
  void Begin(Component& owner);

  struct Start {
    bool allowed;
    bool await_ready() const { return allowed; }
    void await_suspend(std::coroutine_handle<>) const {}
    void await_resume() const {}
  };
  Routine get_return_object() { return Routine(state); }
  Start initial_suspend() { return {state->running}; }
  std::suspend_always final_suspend() noexcept {
    state->End();
    state->executing = false;
    return {};
  }
  void return_void() {}
  void unhandled_exception();
};

template <class T> constexpr bool borrowsNothing = !std::is_reference_v<T> && !std::is_same_v<T, std::string_view>;

}  // namespace engine

template <class C, class... Args> struct std::coroutine_traits<engine::Routine, C, Args...> {
  static_assert(std::derived_from<std::remove_cvref_t<C>, engine::Component>,
                "a routine is a member function of a component");
  static_assert((engine::borrowsNothing<Args> && ...),
                "a routine takes its parameters by value: it outlives its caller");
  using promise_type = engine::Routine::promise_type;
};
