#pragma once
#include "engine/base/Event.h"

namespace core {

struct ModelEvents {
  Event<> ModelUpdated;  // what it holds changed, and already stands there
};

}  // namespace core
