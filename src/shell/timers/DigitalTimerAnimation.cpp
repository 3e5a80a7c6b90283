/*
 * Drives pairs of sliding digits from a BasicCountdownTimer that FlipTimer finds on its own object
 * or adds there. Each tick goes through OnTick to the ShowTime of the derived class and then out
 * as TimerTicked; the end arrives as Complete. OnCreate has to come before SetDigitalTimer and
 * KillTimer, since it provides the countdown.
 */
#include "shell/timers/DigitalTimerAnimation.h"

#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<DigitalTimerAnimation> days;
const Component::Known<HoursPartTimer> hours;
constexpr int secondsPerDay = 86400, mostHours = 99;  // that a pair of digits can say
}  // namespace

void FlipTimer::OnCreate() {
  countdown = Get<BasicCountdownTimer>();
  if (!countdown) countdown = Host()->Add<BasicCountdownTimer>();
  countdown->SecondTicked.Subscribe(this, &FlipTimer::OnTick);
  countdown->Completed.Subscribe(this, &FlipTimer::OnEnd);
  for (const auto& pair : pairAnimationDigits)
    if (pair) pair->Init(durationSwipe);
}

void FlipTimer::SetDigitalTimer(DateTime dateTime) {
  countdown->Init(dateTime);
  // Set before the start, because each tick works out the time passed from this status.
  status = {0, 0, 0, static_cast<float>(countdown->SecondsLeft())};
  wasShown = false;
  countdown->StartCountdown();
}

void FlipTimer::OnTick(int seconds) {
  // The first tick after a new target writes the digits at once; later ones slide.
  ShowTime(seconds, std::exchange(wasShown, true));
  status.SetTime(status.TimeEnd - static_cast<float>(seconds));
  TimerTicked.Raise(status);
}

void DigitalTimerAnimation::InitTimer(int limit, int) {
  dayLimit = limit;
  if (canvasTimer) canvasTimer->SetAlpha(0);
}

void DigitalTimerAnimation::SetDigitalTimer(DateTime dateTime) {
  if (canvasTimer) canvasTimer->SetAlpha(1);
  FlipTimer::SetDigitalTimer(dateTime);
}

void DigitalTimerAnimation::ShowTime(int seconds, bool animated) {
  int days = seconds / secondsPerDay;
  // With a dayLimit of 5, 4 days and 3 hours show as 99 hours, but one hour more shows as 4 days
  // and 4 hours. Without a dayPartTimer it stays with hours, and the pair stops at 99.
  bool hasDays = dayPartTimer && (days > dayLimit || seconds / 3600 > mostHours);
  if (dayPartTimer) dayPartTimer->SetActive(hasDays);
  if (hasDays) dayPartTimer->TryUpdateText(days, animated);
  int parts[] = {hasDays ? seconds / 3600 % 24 : seconds / 3600, seconds / 60 % 60, seconds % 60};
  for (size_t i = 0; i < pairAnimationDigits.size() && i < std::size(parts); ++i)
    if (pairAnimationDigits[i]) pairAnimationDigits[i]->Show(parts[i], animated);
}

void HoursPartTimer::SetActive(bool active) { engine::SetActive(canvasGroup, active); }

void HoursPartTimer::ShowTime(int seconds, bool animated) {
  const int parts[] = {seconds / 3600 % 24, seconds / 60 % 60, seconds % 60};
  // Starting at minutes lets two pairs show minutes and seconds. Parts without a pair are left
  // out, and full days are dropped by the modulo above.
  size_t from = first == "minutes" ? 1 : 0;
  for (size_t i = 0; i < pairAnimationDigits.size() && from + i < std::size(parts); ++i)
    if (pairAnimationDigits[i]) pairAnimationDigits[i]->Show(parts[from + i], animated);
}

}  // namespace shell
