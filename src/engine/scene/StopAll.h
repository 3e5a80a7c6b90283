#pragma once
#include "engine/scene/Routine.h"

namespace engine {

// Stops a routine, and what it waits for: its steps end with it.
void StopAll(const Routine& routine);

// The pause that it waits for is over, or that of its innermost step.
void EndPause(const Routine& routine);

// It ended because it threw.
bool HasFailed(const Routine& routine);

}  // namespace engine
