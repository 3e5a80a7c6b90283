#pragma once
#include "engine/Rooms.h"

namespace engine {

// Where the client writes: in the player's own folders, while developing below the build folder. MARQUELL_DATA moves
// both.
std::filesystem::path UserFolder();   // what must last: preferences, the player's files, logs
std::filesystem::path CacheFolder();  // what can be fetched again

std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Makes the folders above it. The old file stays whole until the new one is: a crash leaves one or the other, and so
// does a power cut. Only what lies in the cache isn't waited for: whoever reads it there may find it empty.
bool WriteFile(const std::filesystem::path& file, std::string_view bytes);

// A file name that nothing in `text` can lead astray: its SHA-256 in hexadecimal digits.
std::string HashText(std::string_view text);

}  // namespace engine
