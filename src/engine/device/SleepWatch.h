#pragma once
#include <ctime>
#include <utility>

#include "engine/Layers.h"

namespace engine {

inline double pretendedSleep = 0;  // seconds, of tests

// For how many seconds this computer has slept since the last look: one clock goes on meanwhile, another stands still.
class SleepWatch {
 public:
  double Look() {
    const double now = InAll();
    return now - std::exchange(seen, now);
  }

 private:
  static double InAll() {  // since it was switched on
    timespec all{}, awake{};
    clock_gettime(CLOCK_BOOTTIME, &all);
    clock_gettime(CLOCK_MONOTONIC, &awake);
    return pretendedSleep + static_cast<double>(all.tv_sec - awake.tv_sec) +
           static_cast<double>(all.tv_nsec - awake.tv_nsec) / 1e9;
  }
  double seen = InAll();
};

}  // namespace engine
