#pragma once
#include "engine/Rooms.h"

namespace engine {

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // blanks and line ends are skipped; padding may be missing

// The same on every machine and in every version, so that they may name files and choose variants. Not for secrets.
uint32_t StableHash(std::string_view bytes);
std::string HashName(std::string_view bytes);  // 32 hexadecimal digits

}  // namespace engine
