#include "play/interfaces/IContests.h"

#include "core/time/ServerClock.h"

namespace play {

void IContests::Learn(ContestLobbyData contest) {
  std::erase_if(known, [&](const ContestLobbyData& one) {
    return ServerNowLocal() >= one.DateEnd ||
           (one.NameContest == contest.NameContest && one.DateEnd == contest.DateEnd);
  });
  if (joined.contains({contest.NameContest, contest.DateStart})) contest.Member = true;
  known.push_back(std::move(contest));
  ContestLobbyDataReceived.Raise(ContestLobbyData(known.back()));
}

void IContests::Join(const std::string& name, DateTime start) {
  joined.emplace(name, start);
  for (ContestLobbyData& one : known)
    if (one.NameContest == name && one.DateStart == start) one.Member = true;
  ContestJoined.Raise(name, start);
}

void IContests::Forget() {
  known.clear();
  joined.clear();
}

}  // namespace play
