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
  contests->ContestLobbyDataReceived.Subscribe(this, [this](const play::ContestLobbyData&) {
    awaitedUntil = {};
    Updated.Raise();
  });
  contests->ContestJoined.Subscribe(this, [this](const std::string&, DateTime) { Updated.Raise(); });
}

bool TurboGameContestsObserver::IsActive(const std::string& serverId) const {
  DateTime now = ServerNow();
  if (serverId.empty()) return false;
  if (now < awaitedUntil) return true;
  auto* contests = FindController<play::IContests>();
  const play::ContestLobbyData* contest = contests ? contests->Nearest() : nullptr;
  return contest && contest->Member && now >= contest->DateStart.ToUtc() && now <= contest->DateEnd.ToUtc() &&
         contest->CountsIn(serverId);
}

void TurboGameContestsObserver::OnPlayerChanged() {
  auto* contests = FindController<play::IContests>();
  if (!contests) return;
  awaitedUntil = ServerNow().AddSeconds(longestWait);
  contests->GetNearestContest();
}

}  // namespace features::turbo
