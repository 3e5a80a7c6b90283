#pragma once
#include "engine/base/Event.h"

namespace core {

// The mean frame rate while it runs.
class FpsCounter : public Owner {
 public:
  void Start();
  void Stop();
  void Reset();  // also stops it

  float FpsAverage = 0;

 private:
  void OnUpdate();
  int qty = 0;
};

}  // namespace core
