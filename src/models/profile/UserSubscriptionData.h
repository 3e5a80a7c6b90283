#pragma once
#include <string>

#include "core/time/DateTimeExtensions.h"
#include "engine/base/DateTime.h"
#include "engine/data/Field.h"

namespace models {

enum class DaysPeriodEnumType { Normal = 0, Forever = 1, MonthEnd = 2, YearEnd = 3 };
DaysPeriodEnumType GetDaysPeriodType(const std::string& period);  // "30", "MONTH_END", "YEAR_END" or nothing

// The player's step in the VIP club.
struct UserSubscriptionData {
  int id = field("id");
  int UserId = field("userId");  // the number on the card
  std::string VipStatus = field("vipStatus");
  std::string rule = field("rule");
  std::string startTime = field("startTime");
  std::string EndTime = field("endTime");  // milliseconds since 1970 or a date
  std::string daysPeriod = field("daysPeriod");

  DaysPeriodEnumType DaysPeriodType() const { return GetDaysPeriodType(daysPeriod); }
};

struct SuperVipData {
  DateTime EndTime = DateOf(field("endTime"));  // local

 private:
};

}  // namespace models
