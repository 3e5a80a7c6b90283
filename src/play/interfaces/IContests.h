#pragma once
#include <set>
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

// The contests, as games, the lobby and the turbo mode use them, and what is known of them. Find it with `FindController`.
class IContests {
 public:
  virtual ~IContests() = default;
  // What the casino has said of contests that aren't over, the nearest one last: of that alone it names the games.
  const std::vector<ContestLobbyData>& Known() const { return known; }
  const ContestLobbyData* Nearest() const { return known.empty() ? nullptr : &known.back(); }
  virtual void GetNearestContest() = 0;  // `ContestLobbyDataReceived` brings the answer; asks twice a minute at most
  virtual void SetWidgetActive(bool active) = 0;  // shows or hides the standings inside a game

  Event<const ContestLobbyData&> ContestLobbyDataReceived;
  // Raised when the player joins a contest, with its name and beginning.
  Event<const std::string&, DateTime> ContestJoined;

  void Learn(ContestLobbyData contest);
  void Join(const std::string& name, DateTime start);  // the casino's next word may not know of it yet
  void Forget();                                       // another player

 private:
  std::vector<ContestLobbyData> known;
  std::set<std::pair<std::string, DateTime>> joined;
};

}  // namespace play
