/*
 * Turns servers' milliseconds and ISO texts into DateTime values and back; where a text may be
 * either, a whole number is tried first.
 */
#include "core/time/DateTimeExtensions.h"

#include "core/time/ServerClock.h"
#include "engine/base/Text.h"

namespace core {

DateTime GetTimeSince1970Utc(long long milliseconds) {
  return DateTime::FromUnixMs(milliseconds).As(DateKind::Unspecified);
}

std::optional<DateTime> GetTimeSince1970Utc(std::string_view milliseconds) {
  // An empty text counts as 0 and gives the start of 1970, not an empty result.
  if (milliseconds.empty()) return GetTimeSince1970Utc(0);
  auto count = ParseWhole(milliseconds);
  return count ? std::optional(GetTimeSince1970Utc(*count)) : std::nullopt;
}

DateTime GetTimeSince1970(long long milliseconds) { return DateTime::FromUnixMs(milliseconds).ToLocal(); }

std::optional<DateTime> FindTimeSince1970(std::string_view text) {
  if (auto milliseconds = ParseWhole(text)) return GetTimeSince1970(*milliseconds);
  auto date = DateTime::ParseIso(text);
  if (!date) return std::nullopt;
  // A date without an offset is taken to be local already, so it is relabelled and not shifted.
  return date->Kind() == DateKind::Unspecified ? date->As(DateKind::Local) : date->ToLocal();
}

DateTime GetTimeSince1970(std::string_view text) {
  auto date = FindTimeSince1970(text);
  return date ? *date : ServerNowLocal();
}

std::string GetStringTimeSince1970(DateTime time) { return std::to_string(time.ToUnixMs()); }

}  // namespace core
