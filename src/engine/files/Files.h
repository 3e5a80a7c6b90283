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

// The player's folder belongs to one client at a time, until that ends, and no other user sees into it. False: another
// client still has it after so many seconds.
bool OwnUserFolder(double patience);

std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Makes the folders above it. The old file stays whole until the new one is: a crash leaves one or the other, and so
// does a power cut. Only a file in the cache may be found empty after a power cut: for those it doesn't wait.
// On a full disk a file that must last takes the reserve's room.
bool WriteFile(const std::filesystem::path& file, std::string_view bytes);

// A megabyte for what must last once the disk is full. While it is missing, nothing that may be missing is written,
// such as the log.
void KeepReserve();  // makes it if there is room again
bool HasReserve();

// A file name that is safe whatever `text` holds: its SHA-256 in hexadecimal digits.
std::string HashText(std::string_view text);

}  // namespace engine
