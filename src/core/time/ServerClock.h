#pragma once
#include "engine/base/DateTime.h"

namespace core {

// The casino's time (UTC). Deadlines are its own, and phones go wrong by minutes or years: whatever counts down asks here.
DateTime ServerNow();

// What an answer says of the time ("Wed, 23 Dec 2026 06:00:00 GMT"). Small differences are the way of the answer itself.
void HearServerTime(std::string_view httpDate);

}  // namespace core
