#pragma once
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <thread>

#include "engine/files/Files.h"

// Stands in for the desktop's way to open links, and tells what it was given last: "COUNT OF ARGUMENTS|FIRST ONE". For
// links that begin with `missing` there is no program.
class Opener {
 public:
  explicit Opener(const std::string& missing = "nothing:") {
    std::string quoted = "'" + seen.string() + "'", part = "'" + seen.string() + ".part'";
    std::filesystem::remove(seen);
    engine::WriteFile(script, "#!/bin/sh\ncase $1 in " + missing + "*) exit 3;; esac\nprintf '%s|%s' $# \"$1\" > " +
                                  part + "; mv " + part + " " + quoted + "\n");
    std::filesystem::permissions(script, std::filesystem::perms::owner_all);
    setenv("MARQUELL_OPENER", script.c_str(), 1);
  }
  ~Opener() { setenv("MARQUELL_OPENER", "true", 1); }

  bool HasOpened() const { return std::filesystem::exists(seen); }
  std::string Seen() const {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!HasOpened() && std::chrono::steady_clock::now() < end) std::this_thread::yield();
    return engine::ReadFile(seen).value_or("nothing");
  }

 private:
  std::filesystem::path script = engine::UserFolder() / "opener", seen = engine::UserFolder() / "opened";
};
