#pragma once
#include "engine/Layers.h"

// What testers and artists use. Builds for players have none of it (assets/features/developer/Feature.json).
namespace features::developer {
using namespace lobby;
}
