#pragma once
#include "engine/base/DateTime.h"

namespace core {

// The casino's time (UTC). Deadlines are its own, and phones go wrong by minutes or years: whatever counts down asks
// here.
DateTime ServerNow();
// The same as his clock would show it, to compare with dates that are written so.
inline DateTime ServerNowLocal() { return ServerNow().ToLocal(); }

// Takes the date of an answer ("Wed, 23 Dec 2026 06:00:00 GMT") and the time that this answer took. Each one narrows
// down how wrong this machine's clock is. As long as that clock may be right, it counts. Else `ServerNow` is rather
// early by a moment than late: a countdown that ends too late costs the player his turn.
void SyncServerTime(std::string_view httpDate, double seconds = 0);

}  // namespace core
