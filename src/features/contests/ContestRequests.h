#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/contests/Contests.h"

namespace features::contests {

// Contests of players.
struct ContestRequests : Builders {
  static Request GetSmallContests() { return Make(POST, Key::Contests); }
  static Request PostContestsUrlPart(const std::string& urlPart);
  static Request PostContestsLobby() { return Make(POST, Key::LobbyContest); }
  static Request PUTContestsUrlPart(const std::string& urlPart);
};

}  // namespace features::contests
