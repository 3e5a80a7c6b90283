#include "play/panel/AutomaticSpins.h"

#include "core/Analytic.h"

namespace play {

void AutomaticSpins::Begin(int count) {
  left = count - 1;
  isOn = true;
  Changed.Raise();
}

void AutomaticSpins::BeginNext() {
  --left;
  Changed.Raise();
}

void AutomaticSpins::End() {
  left = 0;
  isOn = isPressed = false;
  Changed.Raise();
}

void AutomaticSpins::Stop(bool byPlayer) {
  if (left > 0) core::Analytic::Send({"mq_autospin_stop", {{"userAction", byPlayer}}});
  End();
}

void AutomaticSpins::Press(bool isDown) {
  const bool isTap = std::exchange(isPressed, isDown && left > 0) && !isDown;
  if (isTap) Tapped.Raise();
}

}  // namespace play
