#pragma once
#include <filesystem>

#include "engine/Layers.h"

namespace engine {

std::filesystem::path ProgramFolder();  // where this program lies
bool IsInstalled();                     // as players have it: beside its assets, and without the project

}  // namespace engine
