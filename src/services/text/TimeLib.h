#pragma once
#include <string>

#include "engine/base/DateTime.h"

namespace services {

// Seconds as a clock shows them, without leading zeros: 90061 s are "25:1:1", or "1" day and "1 : 1 : 1".
std::string ToHoursTime(double seconds);
struct DaysTime {
  std::string days, time;
};
DaysTime ToDaysTime(double seconds);

// The translated word for a number of days.
std::string GetLocalizationDay(int days);

// "5 March", translated. `months`: how the terms of the months begin; "Cut_DateOfMonth" has the short ones.
std::string DayAndMonth(DateTime date, const std::string& months = "DateOfMonth");

std::string MonthName(DateTime date);  // "March", translated, as it stands alone

// A date field while the player types: puts the separators in, replaces what no day, month or year can be, and tells
// whether a whole valid date stands there. `characterLimit` is that of the field: 10 for "dd.MM.yyyy".
bool ValidateDate(std::string& text, char separator, size_t characterLimit);

}  // namespace services
