#pragma once
#include <filesystem>
#include <optional>
#include <string>

#include "engine/Layers.h"

namespace engine {

// Where the client writes: in the player's own folders, while developing below the build folder. MARQUELL_DATA moves
// both.
std::filesystem::path UserFolder();   // what must last: preferences, the player's files, logs
std::filesystem::path CacheFolder();  // what can be fetched again

std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Makes the folders above it. The old file stays whole until the new one is: a crash leaves one or the other, and so
// does a power cut. Only a file in the cache may be found empty after a power cut: for those it doesn't wait.
bool WriteFile(const std::filesystem::path& file, std::string_view bytes);

// A file name that is safe whatever `text` holds: its SHA-256 in hexadecimal digits.
std::string HashText(std::string_view text);

}  // namespace engine
