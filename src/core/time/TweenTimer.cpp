#include "core/time/TweenTimer.h"

namespace core {

TweenTimer::TweenTimer(RefTimer deadline, std::function<void()> callback, std::function<void(TimerStatus)> tickCallback,
                       float currentTime)
    : timer(std::move(deadline)) {
  if (callback) CompleteCallback.Subscribe(this, std::move(callback));
  if (tickCallback) TickCallback.Subscribe(this, std::move(tickCallback));
  float left = std::max(timer.TimeLeft(), 0.0f);
  info = {0, currentTime, 0, left};
  tween = TweenValue(this, currentTime, left, left,
                     [this](float time) {
                       info.SetTime(time);
                       TickCallback.Raise(info);
                     })
              .SetEase(Ease::Linear)
              .SetClock(TweenClock::Real)
              .OnComplete([this] { CompleteCallback.Raise(); });
}

void TweenTimer::Kill() {
  TickCallback.Clear();
  CompleteCallback.Clear();
  tween.Kill();
}

}  // namespace core
