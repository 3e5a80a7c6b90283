#pragma once
#include <functional>
#include <optional>
#include <string>
#include <tuple>
#include <vector>

#include "core/names/VipStatus.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/data/Field.h"

namespace models {

std::vector<VipStatus> ReadVipStatuses(const Json& names);  // a null among them is `None`, unknown ones are left out

// What the lobby says of one game. It stays the same object while the player stays: tiles follow its changes.
class LobbyGameInfo : public Owner {
 public:
  LobbyGameInfo() = default;

  std::string Name = field("name");  // the game's server id in upper case
  std::string Description = field("description");
  bool Locked = field("locked");
  double MaxWin = field("maxWin");
  bool Started = field("started");                                                       // a play waits to be finished
  std::optional<DateTime> OpenTime = ReadOpenTime(raw("openTimeForStatuslessPlayers"));  // local
  std::vector<VipStatus> EnableStatuses = ReadVipStatuses(raw("statuses"));
  std::string LastUnfinishedBet = field("lastUnfinishedBet");
  std::optional<int> TrialBetsDelta = maybe("trialBetsDelta");  // trial spins the player was given

  bool IsNullOpenTime() const { return !OpenTime; }
  bool OffersTrial() const;                                        // while only some statuses open it
  void Change(const std::function<void(LobbyGameInfo&)>& change);  // and tells once, if anything differs then
  void UpdateLobbyGameInfo(const LobbyGameInfo& fresh);            // all but the name
  static std::optional<DateTime> ReadOpenTime(const Json& time);

  Event<> Updated;  // something changed
  Event<LobbyGameInfo*> InfoUpdated;
  Event<> ReceivedResponseData;  // after every update, changed or not

 private:
  static auto Said(auto& info) {
    return std::tie(info.Description, info.TrialBetsDelta, info.LastUnfinishedBet, info.Locked, info.OpenTime,
                    info.EnableStatuses, info.MaxWin, info.Started);
  }
};

}  // namespace models
