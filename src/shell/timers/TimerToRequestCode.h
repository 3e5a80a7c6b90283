#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace shell {

// When another code may be asked for: `shell/CodeAgain`. "timerText": with a place for the time.
class TimerToRequestCode : public Component {
 public:
  void StartTimer(double seconds = 60);
  void StopTimer();
  Event<> SMSCodeRequested;

  void OnCreate() override;
  void OnFrame() override;

 private:
  Ref<Text> timerText = field("timerText");
  Ref<Button> btn = field("btn");
  double end = 0;  // on a clock that goes on while he looks for the message
  int shown = -1;
};

}  // namespace shell
