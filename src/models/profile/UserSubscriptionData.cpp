#include "models/profile/UserSubscriptionData.h"

#include "core/time/DateTimeExtensions.h"

namespace models {

DaysPeriodEnumType GetDaysPeriodType(const std::string& period) {
  if (period.empty()) return DaysPeriodEnumType::Forever;
  if (period == "MONTH_END") return DaysPeriodEnumType::MonthEnd;
  if (period == "YEAR_END") return DaysPeriodEnumType::YearEnd;
  return DaysPeriodEnumType::Normal;
}

DateTime SuperVipData::ReadTime(std::string text) { return GetTimeSince1970(std::string_view(text)); }

}  // namespace models
