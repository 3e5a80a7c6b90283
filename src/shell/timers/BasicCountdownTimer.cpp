/*
 * Counts down to targetUtc by measuring the time left anew on each pass of Run, so that late
 * wake-ups don't add up. OnDisable stops only the routine, and OnEnable resumes it as long as
 * wasStarted is set and isCompleted is not. StopCountdown clears wasStarted, which is why it is
 * final.
 */
#include "shell/timers/BasicCountdownTimer.h"

#include "core/time/ServerClock.h"
#include "engine/base/Text.h"

namespace shell {
namespace {
const Component::Known<BasicCountdownTimer> known;
constexpr long long latest = 253402300799999;  // the last millisecond that a calendar knows
}  // namespace

void BasicCountdownTimer::Init(const std::string& text) {
  auto milliseconds = ParseWhole(text);
  if (!text.empty() && !milliseconds)
    MQLogger::LogError("[CountdownTimer] Failed to parse milliseconds: '" + text + "'");
  if (milliseconds && std::abs(*milliseconds) <= latest) return Init(DateTime::FromUnixMs(*milliseconds));
  if (milliseconds)
    MQLogger::LogError("[CountdownTimer] Invalid epoch milliseconds '" + text + "': no calendar knows it");
  ResetTimer();
}

void BasicCountdownTimer::Init(DateTime target) {
  StopCountdown();
  targetUtc = target.ToUtc();
  wasStarted = isCompleted = false;
}

void BasicCountdownTimer::StartCountdown() {
  runner.Stop();
  // Without a target listeners get a single 0, and Completed is not raised.
  if (!targetUtc) return SecondTicked.Raise(0);
  wasStarted = true;
  runner = Run();
}

void BasicCountdownTimer::OnEnable() {
  if (wasStarted && !isCompleted && !runner.IsRunning()) runner = Run();
}

void BasicCountdownTimer::OnShown(bool isShown) {
  if (isShown && runner.IsRunning()) Tick();
}

void BasicCountdownTimer::StopCountdown() {
  runner.Stop();
  wasStarted = false;
}

void BasicCountdownTimer::ResetTimer() {
  StopCountdown();
  targetUtc.reset();
  wasStarted = false;
  SecondTicked.Raise(0);
}

double BasicCountdownTimer::SecondsLeft() const {
  return targetUtc ? std::max(0.0, (*targetUtc - ServerNow()).TotalSeconds()) : 0;
}

Routine BasicCountdownTimer::Run() {
  for (bool isFirst = true;; isFirst = false) {
    double left = SecondsLeft();
    if (isFirst || left <= 0 || Host()->IsShown()) Tick();
    if (left <= 0) break;
    // With 12.4 seconds left it waits 0.4, up to the whole second. If 0.001 or less remains until
    // then, it waits a full second instead of waking again almost at once.
    double toNext = left - std::floor(left);
    co_await RealSeconds(toNext > 0.001 ? toNext : 1);
  }
  // Set before the event: a listener may call Init with a new target, which clears the flag again.
  isCompleted = true;
  Completed.Raise();
}

}  // namespace shell
