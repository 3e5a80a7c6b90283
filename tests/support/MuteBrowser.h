#pragma once
#include <cstdlib>
#include <filesystem>

#include "engine/files/Files.h"

// Web pages open and stay open for a while, empty: their engine never answers.
struct MuteBrowser {
  MuteBrowser() {
    auto program = engine::UserFolder() / "mute";
    engine::WriteFile(program, "#!/bin/sh\nexec cat <&3 >/dev/null\n");
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    setenv("MARQUELL_BROWSER", program.c_str(), 1);
  }
  ~MuteBrowser() { setenv("MARQUELL_BROWSER", "missing", 1); }
};
