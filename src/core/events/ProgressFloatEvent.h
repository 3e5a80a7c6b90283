#pragma once
#include "core/events/ProgessEventData.h"

namespace core {

// An amount that tutorials and rewards follow.
struct ProgressFloatEvent {
  ProgressFloatEvent(double value, ProgressTypeEvent type) : Progress{value, type, {}} {}
  ProgessEventData Progress;
};

}  // namespace core
