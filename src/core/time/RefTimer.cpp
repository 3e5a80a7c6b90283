#include "core/time/RefTimer.h"

namespace core {

RefTimer::RefTimer(DateTime endTime) : data(TimeMaster::FormatDateTime(endTime)), parsed(endTime) {}

RefTimer::RefTimer(double seconds) : RefTimer(DateTime::UtcNow().AddSeconds(seconds).ToLocal()) {}

DateTime RefTimer::EndTime() const {
  if (parsed) return *parsed;
  return TimeMaster::TryParseDateTime(data).value_or(DateTime());
}

// Both sides as UTC: a clock that is put forward in spring must not end every countdown.
float RefTimer::TimeLeft() const { return static_cast<float>((EndTime().ToUtc() - DateTime::UtcNow()).TotalSeconds()); }

}  // namespace core
