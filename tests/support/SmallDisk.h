#pragma once
#include <sys/mount.h>

#include <fstream>
#include <string>

#include "engine/files/Files.h"

// The player's folder on a disk of its own, which has little room. Only an administrator can put one there.
struct SmallDisk {
  const std::filesystem::path folder;
  bool isThere = false;

  explicit SmallDisk(std::filesystem::path place = engine::UserFolder()) : folder(std::move(place)) {
    std::filesystem::create_directories(folder);
    isThere = mount("tmpfs", folder.c_str(), "tmpfs", 0, "size=4m") == 0;
  }
  ~SmallDisk() {
    if (isThere) umount2(folder.c_str(), MNT_DETACH);
  }
  // Somebody takes the last byte.
  void Fill() const {
    std::ofstream film(folder / "film", std::ios::binary | std::ios::app);
    for (const std::string part(4096, 'x'); film.write(part.data(), 4096).flush();) {
    }
  }
  void Free() const { std::filesystem::remove(folder / "film"); }
};
