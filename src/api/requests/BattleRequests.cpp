/*
 * Builds the GET request for the replays and hands `lastGameTs` on as its only argument.
 */
#include "api/requests/BattleRequests.h"

#include "core/GameNameMapping.h"
#include "core/names/RequestKey.h"
#include "engine/base/Text.h"

namespace api {

Request BattleRequests::GetTurboGameReplays(const std::string& lastGameTs) {
  return Make(GET, Key::GetTurboGameReplays, {lastGameTs});
}

}  // namespace api
