#pragma once
#include "core/Manager.h"

namespace core {

// Knows whether the player is there, and tells for how many seconds he was away, also while the phone slept or its
// clock was set. He is back when the client comes from the background, or when he does something after five minutes in
// which he did nothing and nothing of his went on.
class FocusManager : public Manager {
 public:
  Event<float> FocusRegained;
  // In seconds, and never set back: it goes on while the phone sleeps. Tests put another in its place.
  static double (*Clock)();

  bool IsHere() const;
  void OnAction();  // call it when he does something without a touch or a key, such as to speak

  void OnCreate() override;
  void OnFrame() override;

 private:
  void OnFocusChanged(bool focus);
  double lastHere = 0, timeLossFocus = 0;
};

}  // namespace core
