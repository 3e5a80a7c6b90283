#include "shell/timers/TimerToRequestCode.h"

#include "core/FocusManager.h"
#include "engine/base/Format.h"

namespace shell {
namespace {
const Component::Known<TimerToRequestCode> known;
}

void TimerToRequestCode::OnCreate() {
  btn->Clicked.Subscribe(this, [this] { SMSCodeRequested.Raise(); });
  StopTimer();
}

void TimerToRequestCode::StartTimer(double seconds) {
  end = FocusManager::Clock() + seconds;
  OnFrame();
}

void TimerToRequestCode::StopTimer() {
  end = 0;
  OnFrame();
}

void TimerToRequestCode::OnFrame() {
  int left = std::max(0, static_cast<int>(std::ceil(end - FocusManager::Clock())));
  if (std::exchange(shown, left) == left) return;
  timerText->Host()->SetActive(left > 0);
  btn->Host()->SetActive(left == 0);
  timerText->SetParameters({Format("{0:0}:{1:00}", left / 60, left % 60)});
}

}  // namespace shell
