#pragma once
#include "engine/base/Event.h"

namespace play {

// The automatic spins that run on a panel, on the reels or as text: how many are left, and whether he is about to stop them.
// Nobody else remembers either. A press on any sign that stops them counts when he lets go, whatever has become of that sign
// meanwhile.
class AutomaticSpins {
 public:
  void Begin(int count);  // the first of them is played at once
  void BeginNext();
  void End();
  void Stop(bool byPlayer);  // before their time, which analysts want to know
  void ResultIsThere() { isOn = left > 0; }

  int Left() const { return left; }   // to follow the present spin
  bool IsOn() const { return isOn; }  // whether the present spin is automatic, or else the next one
  bool IsStopping() const { return isPressed; }

  void Press(bool isDown);            // his finger on such a sign, or the key
  void Keep() { isPressed = false; }  // he has held it for something else: they go on

  Event<> Changed;
  Event<> Tapped;  // he wants them to stop

 private:
  int left = 0;
  bool isOn = false, isPressed = false;
};

}  // namespace play
