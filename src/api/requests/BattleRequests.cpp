#include "api/requests/BattleRequests.h"

#include "core/GameNameMapping.h"
#include "core/names/RequestKey.h"
#include "engine/base/Text.h"

namespace api {

Request BattleRequests::GetTurboGameReplays(const std::string& lastGameTs) {
  return Make(GET, Key::GetTurboGameReplays, {lastGameTs});
}

Request BattleRequests::GetTurboGameReplay(const std::string& gameId, const std::string& userId) {
  return Make(GET, Key::GetTurboGameAnotherUserReplay, {userId, gameId});
}

Request BattleRequests::GetTurboGameShortUrl(const std::string& gameId) {
  return Make(GET, Key::GetTurboGameShortUrl, {gameId});
}

}  // namespace api
