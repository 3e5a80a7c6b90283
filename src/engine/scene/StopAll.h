#pragma once
#include "engine/scene/Routine.h"

namespace engine {

// Stops a routine, and what it waits for: its steps end with it.
void StopAll(const Routine& routine);

}  // namespace engine
