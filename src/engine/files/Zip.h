#pragma once
#include "engine/Rooms.h"

namespace engine {

struct ZipEntry {
  std::string name, bytes;
};

// A zip archive in memory; empty when it can't be made.
std::string Zip(std::span<const ZipEntry> entries);

}  // namespace engine
