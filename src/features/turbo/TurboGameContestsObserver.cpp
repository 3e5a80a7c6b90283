#include "features/turbo/TurboGameContestsObserver.h"

#include "core/ControllersManager.h"
#include "core/time/ServerClock.h"

namespace features::turbo {
namespace {
constexpr int longestWait = 15;  // seconds: a casino without a contest may never answer
}

void TurboGameContestsObserver::Start() {
  auto* contests = FindController<play::IContests>();
  if (!contests) return;
  contests->ContestLobbyDataReceived.Subscribe(this, &TurboGameContestsObserver::OnGetContestLobbyData);
  contests->ContestJoined.Subscribe(this, &TurboGameContestsObserver::OnJoinToContest);
}

bool TurboGameContestsObserver::IsActive(const std::string& serverId) const {
  DateTime now = ServerNow();
  if (serverId.empty()) return false;
  if (now < awaitedUntil) return true;
  return contest && (contest->Member || joined.contains({contest->NameContest, contest->DateStart})) &&
         now >= contest->DateStart.ToUtc() && now <= contest->DateEnd.ToUtc() && contest->CountsIn(serverId);
}

void TurboGameContestsObserver::OnPlayerChanged() {
  contest.reset();
  joined.clear();
  auto* contests = FindController<play::IContests>();
  if (!contests) return;
  awaitedUntil = ServerNow().AddSeconds(longestWait);
  contests->GetNearestContest();
}

void TurboGameContestsObserver::OnGetContestLobbyData(const play::ContestLobbyData& data) {
  contest = data;
  awaitedUntil = {};
  Updated.Raise();
}

void TurboGameContestsObserver::OnJoinToContest(const std::string& name, DateTime start) {
  joined.emplace(name, start);
  Updated.Raise();
}

}  // namespace features::turbo
