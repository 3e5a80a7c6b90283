#include "core/time/ServerClock.h"

#include <atomic>

namespace core {
namespace {

constexpr double tolerance = 5;  // seconds
std::atomic<int64_t> ahead = 0;  // of this machine
double quickest = std::numeric_limits<double>::infinity();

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
  if (!date || seconds > std::max(quickest, tolerance)) return;
  quickest = std::min(quickest, seconds);
  TimeSpan difference = *date - DateTime::UtcNow();
  ahead = std::abs(difference.TotalSeconds()) > tolerance ? difference.ticks : 0;
}

}  // namespace core
