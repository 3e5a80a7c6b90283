#pragma once
#include <string>

#include "engine/Layers.h"

namespace engine {

// The desktop's clipboard; without a window, one of our own.
std::string ReadClipboard();
void WriteClipboard(const std::string& text);

// Web pages put blanks of other kinds into a number, and marks that nobody sees: nobody would know why it isn't taken.
std::string PlainBlanks(std::string_view copied);

}  // namespace engine
