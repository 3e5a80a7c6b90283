#pragma once
#include <functional>

#include "core/time/RefTimer.h"
#include "engine/motion/Tween.h"

namespace core {

// One tick of a countdown, in seconds.
struct TimerStatus {
  float Delta = 0, Time = 0, TimeStart = 0, TimeEnd = 0;
  float TimeTotal() const { return TimeEnd - TimeStart; }
  float TimeLeft() const { return TimeEnd - Time; }
  float Percent() const { return Time / TimeTotal(); }
  float PercentLeft() const { return 1 - Percent(); }
  void SetTime(float newTime) { Delta = newTime - std::exchange(Time, newTime); }
};

// A countdown to a deadline that reports every frame. It runs from its construction until it completes, is killed or is
// destroyed, in real time like the deadline itself.
class TweenTimer : public Owner {
 public:
  explicit TweenTimer(RefTimer timer, std::function<void()> callback = {},
                      std::function<void(TimerStatus)> tickCallback = {}, float currentTime = 0);

  void Kill();  // nobody is told anything from now on
  void SetTimeScale(float factor) { tween.SetSpeed(factor); }
  const RefTimer& Timer() const { return timer; }
  const TimerStatus& CurrentTimeStatus() const { return info; }

  Event<TimerStatus> TickCallback;
  Event<> CompleteCallback;

 private:
  void Run(float from);
  void OnPaused(bool pause);

  RefTimer timer;
  TimerStatus info;
  Tween tween;
};

}  // namespace core
