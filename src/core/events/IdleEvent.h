#pragma once

namespace core {

struct IdleEvent {
  float Time = 0;  // seconds without a touch
};

}  // namespace core
