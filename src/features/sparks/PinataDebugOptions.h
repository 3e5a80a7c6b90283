#pragma once
#include "features/sparks/Sparks.h"

namespace features::sparks {

// What testers try out on the pinata: how hard a tap pushes it, and how the phone shakes then.
struct PinataDebugOptions {
  float Force = 90;                    // degrees a second
  float Amplitude = 1, Frequency = 1;  // 0 to 1
  bool ShowsHits = false;              // a red circle where a tap pushes it, and how wide that reaches
  static PinataDebugOptions& Instance() {
    static PinataDebugOptions options;
    return options;
  }
};

}  // namespace features::sparks
