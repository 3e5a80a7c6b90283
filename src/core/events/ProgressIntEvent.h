#pragma once
#include "core/events/ProgessEventData.h"

namespace core {

// A count that tutorials and rewards follow.
struct ProgressIntEvent {
  ProgressIntEvent(int value, ProgressTypeEvent type) : Progress{static_cast<double>(value), type, {}} {}
  ProgessEventData Progress;
};

}  // namespace core
