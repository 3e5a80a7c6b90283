#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "services/text/NumeralEndingHelper.h"
#include "shell/timers/BasicCountdownTimer.h"

namespace shell {

// The time left as a text: "2 days 03:15:20", and without days "03:15:20". Beside a BasicCountdownTimer. Data: "text"
// (left out: the one on the own object), "format" (with {0} days, {1} their word, {2} hours, {3} minutes, {4} seconds)
// for more than a day, "shortFormat" for less, "term" (a text with a place for the time), "timer", "mostDaysAsHours".
class CountdownText : public Component {
 public:
  void OnCreate() override;
  BasicCountdownTimer* Timer() const { return timer; }
  void Show(int seconds);
  static std::string TextOf(int seconds);  // in the usual form

 private:
  Ref<Text> text = field("text");
  Ref<BasicCountdownTimer> timer = field("timer");
  std::string format = field("format", "{0} {1} {2:00}:{3:00}:{4:00}"),
              shortFormat = field("shortFormat", "{2:00}:{3:00}:{4:00}");
  std::string term = field("term");
  int mostDaysAsHours = field("mostDaysAsHours", 0);  // up to so many days count as hours
};

// How long a campaign still waits for the player's deposit.
class DepositWaitTimerText : public Component {
 public:
  void OnCreate() override;
  void Init(const std::string& targetMs, bool autoStart);
  void SetActive(bool isActive);

 private:
  void Show(int seconds);
  Ref<BasicCountdownTimer> timer = field("timer");
  Ref<Text> textField = field("textField");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float widthWithExtraText = field("widthWithExtraText", 345.0f);
  Vec2 initialSize;
};

}  // namespace shell
