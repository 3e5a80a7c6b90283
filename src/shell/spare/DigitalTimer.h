// No page uses them yet.
#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/timers/FlipDigits.h"

namespace shell {

// A text that can roll through random digits before it settles.
class DigitalPart : public Component {
 public:
  void UpdateText(const std::string& value);
  void UpdateText(float value);
  void UpdateText(int value) { UpdateText(std::to_string(value)); }
  void SetActive(bool active) { Host()->SetActive(active); }
  Sequence UpdateTextAnimation(std::string lastText, float durationTween);
  const std::string& CashedValue() const { return cashedValue; }

 private:
  Ref<Text> text = field("text");
  float durationOneLabel = field("durationOneLabel", 0.2f);
  std::string cashedValue;
};

// A plain countdown: days and time, or the time alone while less than `dayLimit` seconds are left.
class DigitalTimer : public Component {
 public:
  void OnCreate() override;
  void InitTimer(int limit, int dateLimit = 0) { dayLimit = limit; }
  void SetDigitalTimer(DateTime dateTime);
  void SetActive(bool active);
  void KillTimer() { countdown->StopCountdown(); }

  Event<> TimerCompleted;

 private:
  void OnTick(int seconds);
  void OnEnd() { TimerCompleted.Raise(); }
  Ref<CanvasGroup> canvas = field("canvas");
  Ref<DigitalPart> time = field("time"), days = field("days");
  Ref<DayPartTimer> daysObject = field("daysObject");
  int dayLimit = field("dayLimit", 86400);
  Ref<BasicCountdownTimer> countdown;
};

}  // namespace shell
