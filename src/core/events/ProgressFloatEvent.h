#pragma once
#include "core/events/ProgressEventData.h"

namespace core {

// An amount that tutorials and rewards follow.
struct ProgressFloatEvent {
  ProgressFloatEvent(double value, ProgressTypeEvent type) : Progress{value, type, {}} {}
  ProgressEventData Progress;
};

}  // namespace core
