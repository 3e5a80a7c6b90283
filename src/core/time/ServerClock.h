#pragma once
#include "engine/base/DateTime.h"

namespace core {

// The casino's time (UTC). Deadlines are its own, and phones go wrong by minutes or years: whatever counts down asks
// here.
DateTime ServerNow();

// What an answer says of the time ("Wed, 23 Dec 2026 06:00:00 GMT"), and how long it took. Small differences are the
// way of the answer itself; one that was long on its way says something only as long as no quicker one has.
void SyncServerTime(std::string_view httpDate, double seconds = 0);

}  // namespace core
