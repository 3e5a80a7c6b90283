#pragma once
#include "core/Manager.h"

namespace services {

// Holds free spins back: in a battle while the other one plays. One flag, however often it was set.
class StopperFreeSpinsManager : public Manager {
 public:
  void RegisterStopper();
  void StopStopper();
  bool CanPlayFreeSpin() const { return !stopFreeSpin; }

 private:
  bool stopFreeSpin = false;
};

}  // namespace services
