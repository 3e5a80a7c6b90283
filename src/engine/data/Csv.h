#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/Layers.h"

namespace engine {

// Tables as text: cells between commas, in double quotes when they hold a comma, a quote or a line break.
std::vector<std::vector<std::string>> ParseCsv(std::string_view text);  // empty lines are left out
std::string CsvLine(std::span<const std::string> cells);                // every cell quoted, ends with a line feed

}  // namespace engine
