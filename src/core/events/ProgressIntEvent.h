#pragma once
#include "core/events/ProgressEventData.h"

namespace core {

// A count that tutorials and rewards follow.
struct ProgressIntEvent {
  ProgressIntEvent(int value, ProgressTypeEvent type) : Progress{static_cast<double>(value), type, {}} {}
  ProgressEventData Progress;
};

}  // namespace core
