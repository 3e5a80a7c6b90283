#pragma once
#include <chrono>
#include <filesystem>
#include <functional>
#include <string>

#include "engine/base/Home.h"
#include "engine/data/Assets.h"

namespace standin {

struct Options {
  bool demo = true;  // false: the player is signed in from the start
  std::string balance = "1000.00";
  std::chrono::milliseconds tokenLife = std::chrono::minutes(2);
  bool rotateTokens = false;  // a refresh token serves once
  uint64_t seed = 1;
  std::string scene;  // answers/scenes/NAME.json: what this player finds
  int port = 0;       // 0: any free one
  std::filesystem::path answers = engine::ProjectHome() / "standin/answers";
  std::filesystem::path content = engine::ProjectHome() / "build/packed/content";  // what ./pack has made
  std::filesystem::path games = engine::AssetRoot() / "games";
  std::filesystem::path memory;                 // a file: whoever was here is known again when the casino opens anew
  std::function<void(const std::string&)> log;  // one line a request
  // What the player's phone receives, on the casino's thread; nothing once the code that came last has served.
  std::function<void(const std::string&)> text;
};

}  // namespace standin
