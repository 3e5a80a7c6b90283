#include "models/lobby/LobbyGameInfo.h"

#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Change.h"

namespace models {

std::vector<VipStatus> ReadVipStatuses(const Json& names) {
  if (!names.IsArray()) return {VipStatus::None};
  std::vector<VipStatus> statuses;
  for (const Json& name : names.Items()) {
    auto number =
        name.IsNumber() ? std::optional(static_cast<VipStatus>(name.Int())) : ParseEnum<VipStatus>(name.Text());
    if (name.IsNull()) statuses.push_back(VipStatus::None);
    else if (number) statuses.push_back(*number);
  }
  return statuses;
}

std::optional<DateTime> LobbyGameInfo::ReadOpenTime(const Json& time) {
  return time.IsNull() ? std::nullopt : std::optional(GetTimeSince1970(std::string_view(time.Text())));
}

bool LobbyGameInfo::OffersTrial() const {
  bool isForAll = EnableStatuses.empty() || std::ranges::find(EnableStatuses, VipStatus::None) != EnableStatuses.end();
  return TrialBetsDelta && !isForAll && !(OpenTime && *OpenTime <= ServerNow().ToLocal());
}

void LobbyGameInfo::UpdateLobbyGameInfo(const LobbyGameInfo& fresh) {
  bool changed = Change(Description, fresh.Description);
  changed |= Change(TrialBetsDelta, fresh.TrialBetsDelta);
  changed |= Change(LastUnfinishedBet, fresh.LastUnfinishedBet);
  changed |= Change(Locked, fresh.Locked);
  changed |= Change(OpenTime, fresh.OpenTime);
  changed |= Change(EnableStatuses, fresh.EnableStatuses);
  changed |= Change(MaxWin, fresh.MaxWin);
  changed |= Change(Started, fresh.Started);
  if (changed) {
    Updated.Raise();
    InfoUpdated.Raise(this);
  }
  ReceivedResponseData.Raise();
}

std::shared_ptr<LobbyGameInfo> LobbyGameInfo::WithLocked(bool locked, std::optional<int> trialBetsDelta,
                                                         const Json& openTime, const Json& statuses) const {
  auto other = std::make_shared<LobbyGameInfo>();
  other->Name = Name;
  other->Description = Description;
  other->MaxWin = MaxWin;
  other->Started = Started;
  other->LastUnfinishedBet = LastUnfinishedBet;
  other->Locked = locked;
  other->TrialBetsDelta = trialBetsDelta;
  other->OpenTime = ReadOpenTime(openTime);
  other->EnableStatuses = ReadVipStatuses(statuses);
  return other;
}

}  // namespace models
