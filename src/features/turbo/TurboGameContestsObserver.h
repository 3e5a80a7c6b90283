#pragma once
#include <optional>
#include <set>
#include <string>

#include "features/turbo/Turbo.h"
#include "play/interfaces/IContests.h"

namespace features::turbo {

// Knows which games belong to a contest of the player: these can't be speeded up.
class TurboGameContestsObserver : public Owner {
 public:
  void Start();  // once the controllers are there
  bool IsActive(const std::string& serverId) const;
  void OnPlayerChanged();

  Event<> Updated;

 private:
  void OnGetContestLobbyData(const play::ContestLobbyData& data);
  void OnJoinToContest(const std::string& name, DateTime start);

  std::optional<play::ContestLobbyData> contest;
  std::set<std::pair<std::string, DateTime>> joined;  // since the casino told of them: names and beginnings
  DateTime awaitedUntil;                              // another player's contests aren't known at once
};

}  // namespace features::turbo
