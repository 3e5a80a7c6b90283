#pragma once
#include "api/requests/Make.h"
#include "core/names/PairType.h"
#include "core/names/RequestKey.h"
#include "core/names/ScoreStrategyType.h"

namespace api {

// Battles of player against player, and replays of great wins.
struct BattleRequests : Builders {
  static Request GetTurboGameReplays(const std::string& lastGameTs);
  static Request GetTurboGameReplay(const std::string& gameId) { return Make(GET, Key::GetTurboGameReplay, {gameId}); }
  static Request GetTurboGameReplay(const std::string& gameId, const std::string& userId);
  static Request GetTurboGameShortUrl(const std::string& gameId);
  static Request GetTurboGameUrl(const std::string& gameId) { return Make(GET, Key::GetTurboGameUrl, {gameId}); }
};

}  // namespace api
