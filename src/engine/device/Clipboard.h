#pragma once
#include <string>

#include "engine/Layers.h"

namespace engine {

// The desktop's clipboard; without a window, one of our own.
std::string ReadClipboard();
void WriteClipboard(const std::string& text);

}  // namespace engine
