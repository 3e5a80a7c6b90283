/*
 * Sorts the text of a subscription's period into its kind; the match is exact, so "month_end"
 * counts as Normal.
 */
#include "models/profile/UserSubscriptionData.h"

#include "core/time/DateTimeExtensions.h"

namespace models {

DaysPeriodEnumType GetDaysPeriodType(const std::string& period) {
  if (period.empty()) return DaysPeriodEnumType::Forever;
  if (period == "MONTH_END") return DaysPeriodEnumType::MonthEnd;
  if (period == "YEAR_END") return DaysPeriodEnumType::YearEnd;
  return DaysPeriodEnumType::Normal;
}

}  // namespace models
