#include "core/FocusManager.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"

namespace core {

const Component::Known<FocusManager> known;

void FocusManager::OnCreate() { AppLifecycle::Shared().FocusChanged.Subscribe(this, &FocusManager::OnFocusChanged); }

void FocusManager::OnFocusChanged(bool focus) {
  if (!focus) {
    timeLossFocus = DateTime::UtcNow();
    return;
  }
  float away = static_cast<float>((DateTime::UtcNow() - timeLossFocus).TotalSeconds());
  MQLogger::Log(Format("FocusManager: App regained focus after {0:F1}s", away));
  OnGetFocusWithTime.Raise(away);
}

}  // namespace core
