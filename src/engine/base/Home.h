#pragma once
#include <filesystem>

#include "engine/Layers.h"

namespace engine {

std::filesystem::path ProjectHome();  // the folder of this project, with assets/ in it
std::filesystem::path BuildFolder();  // what a run writes while developing stays below it

}  // namespace engine
