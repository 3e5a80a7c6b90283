#pragma once
#include "features/payments/Payments.h"
#include "shell/loading/LoadingOverlay.h"

namespace features::payments {

// The player waits for an answer while the page is covered: for one at a time, and for half a minute at most. Then
// `givenUp` is called, and the page is free again.
class CoveredWait {
 public:
  void Begin(LoadingOverlay* cover, std::function<void()> givenUp) { wait = cover->Show(std::move(givenUp)); }
  void End() { wait.reset(); }
  explicit operator bool() const { return wait != nullptr; }

  // Returns a function that says whether the present wait still goes on: false once it was ended or given up, even if
  // another one has begun since.
  auto GoesOn() const {
    return [mine = std::weak_ptr(wait)] { return !mine.expired(); };
  }
  // A callback for what he waits for. It isn't called any more once the wait has ended.
  template <class F> auto During(const Owner* owner, F heard) const {
    return WhileAlive(owner, [goesOn = GoesOn(), heard = std::move(heard)](auto&&... answer) {
      if (goesOn()) heard(answer...);
    });
  }
  // The same for the last thing that he waits for: it ends the wait, and is called even if that has ended before.
  template <class F> auto Ending(const Owner* owner, F heard) {
    return WhileAlive(owner, [this, goesOn = GoesOn(), heard = std::move(heard)](auto&&... answer) {
      if (goesOn()) End();
      heard(answer...);
    });
  }

 private:
  LoadingOverlay::Wait wait;
};

}  // namespace features::payments
