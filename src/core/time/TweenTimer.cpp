/*
 * Turns a deadline into ticks: a linear tween in real time carries the status from the start value
 * up to the seconds that were left at construction. Its updates raise the ticks and its end raises
 * the completion. After a pause a new tween replaces the old one.
 */
#include "core/time/TweenTimer.h"

#include "engine/device/AppLifecycle.h"

namespace core {

TweenTimer::TweenTimer(RefTimer deadline, std::function<void()> callback, std::function<void(TimerStatus)> tickCallback,
                       float currentTime)
    : timer(std::move(deadline)) {
  if (callback) CompleteCallback.Subscribe(this, std::move(callback));
  if (tickCallback) TickCallback.Subscribe(this, std::move(tickCallback));
  info = {0, currentTime, 0, std::max(timer.TimeLeft(), 0.0f)};
  Run(currentTime);
  AppLifecycle::Shared().Paused.Subscribe(this, &TweenTimer::OnPaused);
}

void TweenTimer::Run(float from) {
  float left = info.TimeEnd;
  tween = TweenValue(this, from, left, std::max(timer.TimeLeft(), 0.0f),
                     [this](float time) {
                       info.SetTime(time);
                       TickCallback.Raise(info);
                     })
              .SetEase(Ease::Linear)
              .SetClock(TweenClock::Real)
              .OnComplete([this] { CompleteCallback.Raise(); });
}

// The frames' clock stood still while the app was away; the deadline didn't.
void TweenTimer::OnPaused(bool pause) {
  if (pause || !tween.IsPlaying()) return;
  tween.Kill();
  // The deadline tells how far the countdown has come: with 60 seconds in all and 20 left, the new
  // tween starts at 40.
  Run(info.TimeEnd - std::max(timer.TimeLeft(), 0.0f));
}

void TweenTimer::Kill() {
  TickCallback.Clear();
  CompleteCallback.Clear();
  tween.Kill();
}

}  // namespace core
