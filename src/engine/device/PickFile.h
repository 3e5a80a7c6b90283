#pragma once
#include "engine/Rooms.h"

namespace engine {

// Lets the player choose a file in the desktop's own window. `done` runs on a later frame; not at all when he chose
// none. False when nothing here can ask him.
bool PickFile(const std::string& title, std::function<void(const std::filesystem::path& file)> done);

}  // namespace engine
