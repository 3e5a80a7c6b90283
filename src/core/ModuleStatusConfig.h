#pragma once
#include <set>
#include <string>

#include "engine/Layers.h"

namespace core {

// Which features and games a build has: all but those whose folders assets/config/Modules.json names as "off", and the
// features that need one of these. Their code stays in the program and rests; a packed client has none of their files.
std::set<std::string> ModulesSwitchedOff();

}  // namespace core
