#pragma once
#include "engine/Rooms.h"

namespace engine {

// What every line passes before anybody hears it or it reaches the error output: phone numbers, addresses and secrets
// belong in none.
void MaskLog(std::function<std::string(std::string_view)> mask);

}  // namespace engine
