#pragma once
#include <set>
#include <string>
#include <vector>

#include "features/contests/Contests.h"
#include "play/interfaces/IContests.h"

namespace features::contests {

// What the casino has said of contests that aren't over, and which of them the player has joined. It names the games of
// the nearest one alone, and that without its number.
class KnownContests {
 public:
  const ContestLobbyData* Nearest() const { return all.empty() ? nullptr : &all.back(); }
  const ContestLobbyData* Find(const std::string& name, DateTime end) const;

  void Learn(ContestLobbyData nearest);
  void Join(const std::string& name, DateTime start);  // the casino's next word may not know of it yet

 private:
  std::vector<ContestLobbyData> all;  // the nearest one last
  std::set<std::pair<std::string, DateTime>> joined;
};

}  // namespace features::contests
