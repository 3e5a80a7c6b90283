#pragma once
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <utility>

#include "engine/files/Files.h"
#include "services/web/WebEngine.h"

// Web pages open and stay open for a while, empty: their engine never answers.
struct MuteBrowser {
  const bool hadSandbox = std::exchange(services::WebEngine::hasSandbox, getuid() != 0);
  MuteBrowser() {
    auto program = engine::UserFolder() / "mute";
    engine::WriteFile(program, "#!/bin/sh\nexec cat <&3 >/dev/null\n");
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    setenv("MARQUELL_BROWSER", program.c_str(), 1);
  }
  ~MuteBrowser() {
    setenv("MARQUELL_BROWSER", "missing", 1);
    services::WebEngine::hasSandbox = hadSandbox;
  }
};
