#pragma once
#include <functional>

#include "engine/base/DateTime.h"

// The process's clock says what the test wants, until the test is over.
struct Clock {
  explicit Clock(std::function<engine::DateTime()> utcNow) { engine::DateTime::SetClock(std::move(utcNow)); }
  Clock(const Clock&) = delete;
  ~Clock() { engine::DateTime::SetClock({}); }
};
