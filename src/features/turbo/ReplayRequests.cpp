#include "features/turbo/ReplayRequests.h"

namespace features::turbo {

Request ReplayRequests::GetTurboGameReplay(const std::string& gameId, const std::string& userId) {
  return Make(GET, {"GetTurboGameAnotherUserReplay", "/api/v2/replay/game?userId={0}&gameId={1}"}, {userId, gameId});
}

Request ReplayRequests::GetTurboGameShortUrl(const std::string& gameId) {
  return Make(GET, {"GetTurboGameShortUrl", "/api/v2/replay/url?gameId={0}"}, {gameId});
}

}  // namespace features::turbo
