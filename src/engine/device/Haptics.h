#pragma once
#include "engine/base/Event.h"

namespace engine {

// A pulse of the phone's motor; amplitude and frequency go from 0 to 1.
struct Pulse {
  float amplitude = 0, frequency = 0;
  float seconds = 0;  // 0: one short knock
};

// A desktop has no motor: a pulse only raises its event.
class Haptics : public Owner {
 public:
  static Haptics& Shared();
  void Play(Pulse pulse) { Played.Raise(pulse); }
  void Stop() { Stopped.Raise(); }
  Event<Pulse> Played;
  Event<> Stopped;
};

}  // namespace engine
