#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "features/vip/BonusInappEnabled.h"
#include "models/profile/UserSubscriptionData.h"

namespace features::vip {

// When a game opens.
struct GameAccess {
  std::string Game = field("game");
  std::string OpenTime = field("open_time");
  std::optional<DateTime> OpenDateTime() const;  // local; nothing when it can't be read
};

struct VipStatusGamesAccess {
  static constexpr const char* NoStatus = "NO_STATUS";
  std::string VipStatus = field("vip_status", NoStatus);
  std::vector<GameAccess> GameDate = field("game_date");
};

// One way to reach a status, or to keep it.
struct UserSubscriptionRule {
  std::string Rule = field("rule");
  bool Active = field("active");
  std::string VipStatus = field("vip_status");
  std::string daysPeriod = field("days_period");                  // "30", "MONTH_END", "YEAR_END" or nothing
  int ReactivateDaysToEnd = field("reactivate_days_to_end", -1);  // renewal is offered so long before the end
  int Value = field("value");                                     // a deposit, a number of friends

  int DaysPeriod() const;  // -1 unless it is a number
  DaysPeriodEnumType DaysPeriodType() const { return GetDaysPeriodType(daysPeriod); }
};

struct UserSubscriptionRulesContainer {
  std::vector<UserSubscriptionRule> params = field("params");
};

// What the player's status brings him, and how each status is reached.
struct UserSubscriptionPrivilegesData {
  std::vector<VipStatusGamesAccess> GameAccessDate = field("gameAccessDate");
  UserSubscriptionRulesContainer UserSubscriptionRule = field("userSubscriptionRule");
  std::map<std::string, bool> TrialSubscriptionAvailable = field("trialSubscriptionAvailable");  // by status
  features::vip::BonusInappEnabled BonusInappEnabled = field("bonusInappEnabled");

  const VipStatusGamesAccess* GetDateTimeAccessForStatus(const std::string& status) const;  // empty: without one
};

}  // namespace features::vip
