#include "core/FocusManager.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"

namespace core {
namespace {
const Component::Known<FocusManager> known;

double SecondsSinceBoot() {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}
}  // namespace

double (*FocusManager::Clock)() = &SecondsSinceBoot;

void FocusManager::OnCreate() {
  timeLossFocus = Clock();
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &FocusManager::OnFocusChanged);
}

void FocusManager::OnFocusChanged(bool focus) {
  if (!focus) {
    timeLossFocus = Clock();
    return;
  }
  float away = static_cast<float>(Clock() - timeLossFocus);
  MQLogger::Log(Format("FocusManager: App regained focus after {0:F1}s", away));
  FocusRegained.Raise(away);
}

}  // namespace core
