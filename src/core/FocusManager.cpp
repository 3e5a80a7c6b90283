/*
 * Measures how long the player was away, on a clock that runs on through sleep. Frames and
 * reported actions move lastHere forward, focus changes set timeLossFocus, and both ways end in
 * FocusRegained.
 */
#include "core/FocusManager.h"

#include "core/pages/Underway.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"
#include "engine/ui/Touch.h"

namespace core {
namespace {
const Component::Known<FocusManager> known;
constexpr double patience = 300;  // seconds

double SecondsSinceBoot() {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}
}  // namespace

double (*FocusManager::Clock)() = &SecondsSinceBoot;

void FocusManager::OnCreate() {
  lastHere = timeLossFocus = Clock();
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &FocusManager::OnFocusChanged);
}

bool FocusManager::IsHere() const { return Clock() - lastHere < patience; }

void FocusManager::OnFrame() {
  const Touch& touch = Touch::Current();
  // Input goes through OnAction, which needs the old lastHere to measure the gap; what is underway
  // only moves it, and raises nothing.
  if (touch.WasPressed() || touch.WasAnyKeyPressed()) OnAction();
  else if (Clock() - lastHere >= 1 && IsAnythingUnderway()) lastHere = Clock();
}

void FocusManager::OnAction() {
  // The exchange stores the new time and yields the old: last here at 100, an action at 450 gives
  // 350 and is announced, one at 399 is not.
  const double away = Clock() - std::exchange(lastHere, Clock());
  if (away < patience) return;
  MQLogger::Log(Format("FocusManager: the player is back after {0:F1}s", away));
  FocusRegained.Raise(static_cast<float>(away));
}

void FocusManager::OnFocusChanged(bool focus) {
  if (!focus) {
    // A player who was already idle past the limit has been away since lastHere, not since the
    // focus went.
    timeLossFocus = IsHere() ? Clock() - AppLifecycle::Shared().Slept() : lastHere;
    return;
  }
  lastHere = Clock();
  float away = static_cast<float>(Clock() - timeLossFocus);
  MQLogger::Log(Format("FocusManager: App regained focus after {0:F1}s", away));
  FocusRegained.Raise(away);
}

}  // namespace core
