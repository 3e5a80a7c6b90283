#pragma once
#include "engine/scene/Routine.h"

namespace engine {

// Stops a routine, and what it waits for: its steps end with it.
void StopAll(const Routine& routine);

// The pause that it waits for, or that of its innermost step, takes no longer than this from now on.
void ShortenPause(const Routine& routine, double seconds);

// It ended because it threw.
bool HasFailed(const Routine& routine);

}  // namespace engine
