#pragma once
#include "engine/sound/Voice.h"

namespace engine {

// Makes voices heard through OpenAL. Clips are decoded on threads of their own and kept; long ones only while they
// play.
class Speaker {
 public:
  static std::unique_ptr<Speaker> Open();  // nullptr without a sound device
  ~Speaker();

  // Each frame, as long as it plays. Returns how loud it is at this moment of its clip, from 0 to 1.
  float Hear(const Voice& voice, float loudness);
  void End(const Voice& voice, bool atOnce);  // or let the last moments run out
  void SetPaused(bool paused);

 private:
  Speaker();
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
