#pragma once
#include "api/requests/Make.h"
#include "core/names/PairType.h"
#include "core/names/RequestKey.h"
#include "core/names/ScoreStrategyType.h"

namespace api {

// Battles of player against player, and replays of great wins.
struct BattleRequests : Builders {
  static Request GetTurboGameReplays(const std::string& lastGameTs);
};

}  // namespace api
