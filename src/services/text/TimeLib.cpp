/*
 * Turns seconds and dates into short texts for the screen, and mends a date while it is typed.
 * Durations are rounded once and then split into parts; words for days and months are put together
 * as keys and translated last.
 */
#include "services/text/TimeLib.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/text/NumeralEndingHelper.h"

namespace services {
namespace {

// Without the rounding, 59.9999 s would show 59 seconds; here it becomes 60000 ms and shows as
// "0:1:0".
TimeSpan WholeMilliseconds(double seconds) { return TimeSpan::Seconds(std::round(seconds * 1000) / 1000); }

// What stands at `from`, as a number; 0 when it is none.
int NumberAt(const std::string& text, size_t from, size_t count) {
  return static_cast<int>(ParseWhole(text.substr(from, count)).value_or(0));
}

// Waits until a character follows the two digits. Typing "451" gives "45.1", and as 45 is above
// 31, "01.1".
void MendPart(std::string& text, size_t from, char separator, int most) {
  if (text.size() <= from + 2 || text[from + 2] == separator) return;
  text.insert(from + 2, 1, separator);
  int part = NumberAt(text, from, 2);
  if (part < 1 || part > most) text.replace(from, 2, "01");
}

std::string MonthWord(DateTime date) {
  constexpr const char* names[] = {"January", "February", "March",     "April",   "May",      "June",
                                   "July",    "August",   "September", "October", "November", "December"};
  return names[date.Month() - 1];
}

}  // namespace

std::string ToHoursTime(double seconds) {
  TimeSpan time = WholeMilliseconds(seconds);
  return std::to_string(time.Hours() + 24 * time.Days()) + ":" + std::to_string(time.Minutes()) + ":" +
         std::to_string(time.Seconds());
}

DaysTime ToDaysTime(double seconds) {
  TimeSpan time = WholeMilliseconds(seconds);
  return {std::to_string(time.Days()), std::to_string(time.Hours()) + " : " + std::to_string(time.Minutes()) + " : " +
                                           std::to_string(time.Seconds())};
}

std::string GetLocalizationDay(int days) {
  // These are keys, not words, so they may stay static while the language changes.
  static const NumeralEndingHelper terms("g_Contests_DayEnding_1", "g_Contests_DayEnding_2", "g_Contests_DayEnding_3");
  return Term(terms.GetTicketLeftEnding(days));
}

std::string DayAndMonth(DateTime date, const std::string& months) {
  return std::to_string(date.Day()) + " " + Term(months + MonthWord(date));
}

std::string MonthName(DateTime date) { return Term("VipClub_" + MonthWord(date)); }

bool ValidateDate(std::string& text, char separator, size_t characterLimit) {
  std::erase_if(text, [&](char c) { return c != separator && (c < '0' || c > '9'); });
  MendPart(text, 0, separator, 31);
  // Must follow the day, whose separator moves the month to index 3.
  MendPart(text, 3, separator, 12);
  int thisYear = DateTime::Now().Year();
  // The second test keeps the year's four characters inside the text when the limit is below 10.
  if (text.size() == characterLimit && text.size() >= 10) {
    int year = NumberAt(text, 6, 4);
    if (year < 1930 || year > thisYear) text.replace(6, 4, std::to_string(thisYear));
  }
  return DateTime::Parse(text, std::string("dd") + separator + "MM" + separator + "yyyy").has_value();
}

}  // namespace services
