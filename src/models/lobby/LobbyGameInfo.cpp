/*
 * Reads a game's statuses and opening time from JSON, and changes a lobby game in place.
 * UpdateLobbyGameInfo goes through Change, which copies the compared fields, lets the caller edit
 * the object and picks the events from the difference. Name is not among those fields, so a change
 * to it alone raises only ReceivedResponseData.
 */
#include "models/lobby/LobbyGameInfo.h"

#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Log.h"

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
  auto read = time.IsNull() ? std::nullopt : FindTimeSince1970(time.Text());
  if (!time.IsNull() && !read) MQLogger::LogError("A game opens to everybody at an unknown time: " + time.Text());
  return read;
}

bool LobbyGameInfo::OffersTrial() const {
  bool isForAll = EnableStatuses.empty() || std::ranges::find(EnableStatuses, VipStatus::None) != EnableStatuses.end();
  // A trial ends by itself once the opening time is reached, as the game is then open to
  // everybody.
  return TrialBetsDelta && !isForAll && !(OpenTime && *OpenTime <= ServerNowLocal());
}

void LobbyGameInfo::Change(const std::function<void(LobbyGameInfo&)>& change) {
  // Said gives references into this object, so the values are copied here; the bare tie would
  // follow the change and compare equal to itself.
  auto before = std::apply([](const auto&... values) { return std::tuple(values...); }, Said(*this));
  change(*this);
  if (Said(*this) != before) {
    Updated.Raise();
    InfoUpdated.Raise(this);
  }
  ReceivedResponseData.Raise();
}

void LobbyGameInfo::UpdateLobbyGameInfo(const LobbyGameInfo& fresh) {
  Change([&](LobbyGameInfo& info) { Said(info) = Said(fresh); });
}

}  // namespace models
