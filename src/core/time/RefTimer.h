#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/data/Field.h"

namespace core {

// The text form in which dates are stored.
struct TimeMaster {
  static constexpr std::string_view format = "d.M.yyyy HH:mm:ss";
  static std::optional<DateTime> TryParseDateTime(std::string_view text) { return DateTime::Parse(text, format); }
  static std::string FormatDateTime(DateTime date) { return date.Text(format); }
};

// A deadline by the calendar. It has no running state, so it may be stored as text and read back later.
class RefTimer {
 public:
  RefTimer() = default;  // long past
  explicit RefTimer(DateTime endTime);
  explicit RefTimer(double seconds);  // from now

  DateTime EndTime() const;  // local; the default date when the stored text is none
  bool IsDefault() const { return EndTime().IsDefault(); }
  bool IsCompleted() const { return TimeLeft() < 0; }
  float TimeLeft() const;  // seconds; negative after the deadline
  const std::string& Data() const { return data; }

 private:
  std::string data = field("end_time");
  std::optional<DateTime> parsed;  // finer than the text
};

}  // namespace core
