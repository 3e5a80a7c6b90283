#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"

namespace core {

// Servers write moments as milliseconds since 1970, as a number or in a text, and sometimes as an ISO 8601 text.
DateTime GetTimeSince1970Utc(long long milliseconds);                        // the UTC clock, without a kind
std::optional<DateTime> GetTimeSince1970Utc(std::string_view milliseconds);  // nothing unless it is a whole number
DateTime GetTimeSince1970(long long milliseconds);                           // the same moment in local time
std::optional<DateTime> FindTimeSince1970(std::string_view text);            // milliseconds or a date with an offset
DateTime GetTimeSince1970(std::string_view text);  // the same; the casino's present when it is neither
std::string GetStringTimeSince1970(DateTime time);

// For records: DateTime End = DateOf(field("end"));
inline DateTime DateOf(const std::string& text) { return GetTimeSince1970(std::string_view(text)); }

}  // namespace core
