#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/turbo/Turbo.h"

namespace features::turbo {

// Replays of great wins.
struct ReplayRequests : Builders {
  static Request GetTurboGameReplay(const std::string& gameId) { return Make(GET, Key::GetTurboGameReplay, {gameId}); }
  static Request GetTurboGameReplay(const std::string& gameId, const std::string& userId);
  static Request GetTurboGameShortUrl(const std::string& gameId);
  static Request GetTurboGameUrl(const std::string& gameId) { return Make(GET, Key::GetTurboGameUrl, {gameId}); }
};

}  // namespace features::turbo
