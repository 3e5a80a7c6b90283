#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/Layers.h"

namespace engine {

std::string ToBase64(std::string_view bytes);
// Blanks and line ends are skipped; padding may be missing.
std::optional<std::string> FromBase64(std::string_view text);

// The same on every machine and in every version: for choosing a variant. Files are named by HashText (files/Files.h).
uint32_t StableHash(std::string_view bytes);

}  // namespace engine
