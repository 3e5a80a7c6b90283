#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "engine/Layers.h"

namespace engine {

// Lets the player choose a file in the desktop's own window. `done` runs on a later frame, or never if the player
// cancels. False when no file dialog is installed.
bool PickFile(const std::string& title, std::function<void(const std::filesystem::path& file)> done);

}  // namespace engine
