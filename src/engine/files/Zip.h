#pragma once
#include <filesystem>
#include <span>
#include <string>

#include "engine/Layers.h"

namespace engine {

struct ZipEntry {
  std::string name, bytes;
};

// A zip archive in memory; empty when it can't be made.
std::string Zip(std::span<const ZipEntry> entries);

// Its files go below a folder, and nowhere else. The text says what went wrong: then some of them may be there.
// `isFull`: the archive is fine, and this machine couldn't store it.
std::string Unzip(std::string_view archive, const std::filesystem::path& folder, bool* isFull = nullptr);

}  // namespace engine
