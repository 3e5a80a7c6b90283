#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/contests/Contests.h"

namespace features::contests {

// Contests of players.
struct ContestRequests {
  static Request GetSmallContests() { return Make(POST, {"Contests", "/api/v2/contest"}); }
  static Request PostContestsUrlPart(const std::string& urlPart);
  static Request PostContestsLobby() { return Make(POST, {"LobbyContest", "/api/v2/lobby/contest"}); }
  static Request PUTContestsUrlPart(const std::string& urlPart);
};

}  // namespace features::contests
