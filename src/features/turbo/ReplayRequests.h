#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/turbo/Turbo.h"

namespace features::turbo {

// Replays of great wins.
struct ReplayRequests {
  static Request GetTurboGameReplay(const std::string& gameId) {
    return Make(GET, {"GetTurboGameReplay", "/api/v2/replay/game?gameId={0}"}, {gameId});
  }
  static Request GetTurboGameReplay(const std::string& gameId, const std::string& userId);
  static Request GetTurboGameShortUrl(const std::string& gameId);
  static Request GetTurboGameUrl(const std::string& gameId) {
    return Make(GET, {"GetTurboGameUrl", "/api/v2/url?gameId={0}"}, {gameId});
  }
};

}  // namespace features::turbo
