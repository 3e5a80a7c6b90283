#include "features/contests/KnownContests.h"

#include "core/time/ServerClock.h"

namespace features::contests {

const ContestLobbyData* KnownContests::Find(const std::string& name, DateTime end) const {
  auto found =
      std::ranges::find_if(all, [&](const auto& one) { return one.NameContest == name && one.DateEnd == end; });
  return found == all.end() ? nullptr : &*found;
}

void KnownContests::Learn(ContestLobbyData nearest) {
  std::erase_if(all, [&](const ContestLobbyData& one) {
    return ServerNowLocal() >= one.DateEnd ||
           (one.NameContest == nearest.NameContest && one.DateEnd == nearest.DateEnd);
  });
  if (joined.contains({nearest.NameContest, nearest.DateStart})) nearest.Member = true;
  all.push_back(std::move(nearest));
}

void KnownContests::Join(const std::string& name, DateTime start) {
  joined.emplace(name, start);
  for (ContestLobbyData& one : all)
    if (one.NameContest == name && one.DateStart == start) one.Member = true;
}

}  // namespace features::contests
