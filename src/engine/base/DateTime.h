#pragma once
#include <cmath>
#include <functional>
#include <optional>
#include <string>

#include "engine/base/Culture.h"
#include "engine/scene/Routine.h"

namespace engine {

// A length of time in steps of 100 ns.
struct TimeSpan {
  static constexpr int64_t second = 10'000'000;
  int64_t ticks = 0;

  static TimeSpan Seconds(double count) { return {std::llround(count * second)}; }
  static TimeSpan Days(double count) { return Seconds(count * 86400); }
  double TotalSeconds() const { return static_cast<double>(ticks) / second; }
  int Days() const { return static_cast<int>(ticks / (86400 * second)); }
  int Hours() const { return static_cast<int>(ticks / (3600 * second) % 24); }
  int Minutes() const { return static_cast<int>(ticks / (60 * second) % 60); }
  int Seconds() const { return static_cast<int>(ticks / second % 60); }
  std::string Text(std::string_view pattern) const;  // "hh\\:mm", "d", "mm':'ss"
  friend auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
};

enum class DateKind { Unspecified, Utc, Local };

// A date and time of the calendar, from the year 1 on, in steps of 100 ns.
class DateTime {
 public:
  DateTime() = default;  // 1 January of year 1: no date
  explicit DateTime(int64_t ticks, DateKind kind = DateKind::Unspecified);
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateKind kind = DateKind::Unspecified);

  static DateTime UtcNow();
  static DateTime Now() { return UtcNow().ToLocal(); }
  static DateTime Today() { return Now().Date(); }
  static DateTime FromUnixMs(int64_t milliseconds);  // Utc
  // For tests, which set the time themselves. An empty function brings the real clock back.
  static void SetClock(std::function<DateTime()> utcNow);

  int64_t Ticks() const { return ticks; }
  DateKind Kind() const { return kind; }
  bool IsDefault() const { return ticks == 0; }
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  TimeSpan TimeOfDay() const;
  DateTime Date() const;

  DateTime As(DateKind other) const { return DateTime(ticks, other); }
  DateTime ToLocal() const;  // one without a kind counts as UTC
  DateTime ToUtc() const;    // one without a kind counts as local
  int64_t ToUnixMs() const;  // likewise
  DateTime AddSeconds(double count) const { return *this + TimeSpan::Seconds(count); }
  DateTime AddDays(double count) const { return *this + TimeSpan::Days(count); }
  DateTime AddMonths(int count) const;  // the last day of a shorter month

  // d dd M MM MMM yy yyyy H HH h hh m mm s ss f to fffffff tt K; "o" is the exact round-trip form.
  std::string Text(std::string_view pattern) const;
  // The whole text in exactly this form. Places that the pattern leaves out read as the first of January, midnight.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
  // ISO 8601: "2024-05-01", "2024-05-01T10:00:00.5+03:00". Z gives Utc, an offset Local, neither no kind.
  static std::optional<DateTime> ParseIso(std::string_view text);

  friend DateTime operator+(DateTime date, TimeSpan span) { return DateTime(date.ticks + span.ticks, date.kind); }
  friend DateTime operator-(DateTime date, TimeSpan span) { return DateTime(date.ticks - span.ticks, date.kind); }
  friend TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
  friend bool operator==(DateTime a, DateTime b) { return a.ticks == b.ticks; }
  friend auto operator<=>(DateTime a, DateTime b) { return a.ticks <=> b.ticks; }

 private:
  int64_t ticks = 0;
  DateKind kind = DateKind::Unspecified;
};

}  // namespace engine
