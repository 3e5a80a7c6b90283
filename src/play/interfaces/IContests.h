#pragma once
#include <string>
#include <vector>

#include "core/time/DateTimeExtensions.h"
#include "engine/base/Event.h"
#include "engine/data/Field.h"

namespace play {

// The contest that runs, or the one that comes next.
struct ContestLobbyData {
  std::string NameContest = field("title"), UrlImage = field("icon_url");
  DateTime DateStart = DateOf(field("date_start")), DateEnd = DateOf(field("date_end"));
  bool Member = field("member");                    // the player takes part
  std::vector<std::string> Games = field("games");  // by their server ids: bets there count
};

// What games, the lobby and the turbo mode ask of contests. Found in the registry; without it there are none.
class IContests {
 public:
  virtual ~IContests() = default;
  virtual void GetNearestContest() = 0;           // `OnGetContestLobbyData` brings it; asked at most twice a minute
  virtual void SetWidgetActive(bool active) = 0;  // the standings inside a game: hidden while something is replayed

  Event<const ContestLobbyData&> OnGetContestLobbyData;
  // The player takes part in this one from now on: its name and beginning.
  Event<const std::string&, DateTime> OnJoinToContest;
};

}  // namespace play
