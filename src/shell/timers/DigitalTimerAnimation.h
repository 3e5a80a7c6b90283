#pragma once
#include <string>
#include <vector>

#include "core/time/TweenTimer.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/timers/FlipDigits.h"

namespace shell {

// What both countdowns with sliding digits share. `SetDigitalTimer` takes a local time and may come again with another.
class FlipTimer : public Component {
 public:
  void OnCreate() override;
  virtual void SetDigitalTimer(DateTime dateTime);
  void KillTimer() { countdown->StopCountdown(); }  // without an end

  Event<TimerStatus> TimerTicked;  // each second

 protected:
  virtual void ShowTime(int seconds, bool animated) = 0;
  virtual void Complete() = 0;
  std::vector<Ref<PairAnimationDigit>> pairAnimationDigits = field("pairAnimationDigits");
  float durationSwipe = field("durationSwipe", 0.3f);

 private:
  void OnTick(int seconds);
  void OnEnd() { Complete(); }
  Ref<BasicCountdownTimer> countdown;
  TimerStatus status;
  bool wasShown = false;
};

// Days, hours, minutes and seconds: `shell/FlipTimer`. Up to `dayLimit` days count as hours, 99 at most.
class DigitalTimerAnimation : public FlipTimer {
 public:
  void InitTimer(int dayLimit, int dateLimit = 0);
  void SetDigitalTimer(DateTime dateTime) override;
  void SetActive(bool active) { Host()->SetActive(active); }

  Event<> TimerCompleted;

 protected:
  void ShowTime(int seconds, bool animated) override;
  void Complete() override { TimerCompleted.Raise(); }

 private:
  Ref<DayPartTimer> dayPartTimer = field("dayPartTimer");
  Ref<CanvasGroup> canvasTimer = field("canvasTimer");
  int dayLimit = field("dayLimit", 0);
};

// For short waits: hours and minutes, or as many parts as there are pairs. "first": hours, minutes.
class HoursPartTimer : public FlipTimer {
 public:
  void SetActive(bool active);
  Event<> TimerCompleted;

 protected:
  void ShowTime(int seconds, bool animated) override;
  void Complete() override { TimerCompleted.Raise(); }

 private:
  std::string first = field("first", "hours");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
};

}  // namespace shell
