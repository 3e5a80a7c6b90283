#pragma once
#include <functional>
#include <string>

#include "engine/Layers.h"

namespace engine {

// What every line passes before anybody hears it or it reaches the error output: phone numbers, addresses and secrets
// belong in none.
void MaskLog(std::function<std::string(std::string_view)> mask);
std::string Masked(std::string text);  // as the log would tell it: for whatever else leaves the phone

}  // namespace engine
