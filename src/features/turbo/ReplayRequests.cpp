#include "features/turbo/ReplayRequests.h"

namespace features::turbo {

Request ReplayRequests::GetTurboGameReplay(const std::string& gameId, const std::string& userId) {
  return Make(GET, Key::GetTurboGameAnotherUserReplay, {userId, gameId});
}

Request ReplayRequests::GetTurboGameShortUrl(const std::string& gameId) {
  return Make(GET, Key::GetTurboGameShortUrl, {gameId});
}

}  // namespace features::turbo
