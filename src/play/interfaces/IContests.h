#pragma once
#include <string>
#include <vector>

#include "core/time/DateTimeExtensions.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "engine/data/Field.h"

namespace play {

// The contest that runs, or the one that comes next.
struct ContestLobbyData {
  std::string NameContest = field("title"), UrlImage = field("icon_url");
  DateTime DateStart = DateOf(field("date_start")), DateEnd = DateOf(field("date_end"));
  bool Member = field("member");                    // the player takes part
  std::vector<std::string> Games = field("games");  // by their server ids: bets there count

  bool CountsIn(const std::string& serverId) const {
    return std::ranges::any_of(Games, [&](const std::string& game) { return SameIgnoringCase(game, serverId); });
  }
};

// The contests, as the turbo mode uses them. Find it with `FindController`.
class IContests {
 public:
  virtual ~IContests() = default;
  virtual const ContestLobbyData* Nearest() const = 0;  // null until the casino has named one
  virtual void GetNearestContest() = 0;  // `ContestLobbyDataReceived` brings the answer; asks twice a minute at most
  virtual void SetWidgetActive(bool active) = 0;  // shows or hides the standings inside a game

  Event<const ContestLobbyData&> ContestLobbyDataReceived;
  // Raised when the player joins a contest, with its name and beginning.
  Event<const std::string&, DateTime> ContestJoined;
};

}  // namespace play
