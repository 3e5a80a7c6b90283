#include "core/time/ServerClock.h"

#include <algorithm>
#include <atomic>
#include <limits>

namespace core {
namespace {

// By how many ticks the casino's clock is ahead of this machine's. The answers so far say that it is at least and at
// most so much.
int64_t least = std::numeric_limits<int64_t>::min(), most = std::numeric_limits<int64_t>::max();
std::atomic<int64_t> ahead = 0;  // what the client goes by

}  // namespace

DateTime ServerNow() { return DateTime::UtcNow() + TimeSpan{ahead}; }

void SyncServerTime(std::string_view httpDate, double seconds) {
  constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
  if (httpDate.size() != std::string_view("Wed, 23 Dec 2026 06:00:00 GMT").size() || !httpDate.ends_with(" GMT"))
    return;
  size_t month = months.find(httpDate.substr(8, 3));
  if (month == months.npos) return;
  auto date = DateTime::Parse(
      std::string(httpDate.substr(5, 3)) + std::to_string(month / 3 + 1) + std::string(httpDate.substr(11, 14)),
      "dd M yyyy HH:mm:ss");
  if (!date) return;
  // The date leaves out the parts of a second, and the answer was on its way for a while.
  const int64_t low = (*date - DateTime::UtcNow()).ticks, high = low + TimeSpan::Seconds(1 + seconds).ticks;
  const bool agrees = low <= most && high >= least;  // else one of the two clocks has been set since
  least = agrees ? std::max(least, low) : low;
  most = agrees ? std::min(most, high) : high;
  const bool mayBeRight = least <= 0 && most >= 0;
  ahead = mayBeRight ? 0 : std::min(most, least + TimeSpan::second);
}

}  // namespace core
