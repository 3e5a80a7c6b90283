#include "features/vip/UserSubscriptionPrivilegesData.h"

#include "core/time/DateTimeExtensions.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"

using features::vip::BonusInappEnabled;

BonusInappEnabled engine::Reading<BonusInappEnabled>::Read(const Json& json) {
  auto flags = ReadRecord<BonusInappEnabled>(json);
  for (const auto& [name, on] : json.Entries())
    if (name.starts_with("SECRET_WHEEL")) flags.SecretWheels[name] = on.Bool();
  return flags;
}

namespace features::vip {

std::optional<DateTime> GameAccess::OpenDateTime() const { return FindTimeSince1970(OpenTime); }

int UserSubscriptionRule::DaysPeriod() const { return static_cast<int>(ParseWhole(daysPeriod).value_or(-1)); }

const VipStatusGamesAccess* UserSubscriptionPrivilegesData::GetDateTimeAccessForStatus(
    const std::string& status) const {
  const std::string& wanted = status.empty() ? VipStatusGamesAccess::NoStatus : status;
  auto found = std::ranges::find(GameAccessDate, wanted, &VipStatusGamesAccess::VipStatus);
  return found == GameAccessDate.end() ? nullptr : &*found;
}

}  // namespace features::vip
