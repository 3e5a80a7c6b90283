#pragma once
#include <optional>
#include <string>

#include "core/remote/RemoteRecords.h"
#include "engine/base/DateTime.h"
#include "features/vip/UserSubscriptionPrivilegesData.h"

namespace features::vip {

// The ways to a status that buttons lead to. The casino may name others; each has a term of its own, VipRule_NAME.
constexpr const char* depositRule = "DEPOSIT_SUM";
constexpr const char* trialRule = "TRIAL";

std::optional<RuleTexts> GetRuleTexts(const UserSubscriptionRule& rule);  // nothing for one without a term
DateTime NextMonth();                                                     // its first day, by the casino's clock
std::string DurationOf(const UserSubscriptionRule& rule);                 // "30 days", "until 31 March"
std::string GetVipText(const UserSubscriptionRule& rule);                 // "Get it for 30 DAYS", for its button

}  // namespace features::vip
