/*
 * Keeps a moment as ticks of 100 nanoseconds since the start of the year 1, with a kind that says
 * whose clock it is read by. Calendar fields are worked out from the ticks when asked for. One
 * pattern walker serves both writing and parsing, which pass it their own letters and callbacks.
 * The ISO reader is put together from several pattern reads. Zone changes go through the C
 * library, and the current time through a clock that can be replaced.
 */
#include "engine/base/DateTime.h"

#include <chrono>
#include <ctime>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr int64_t day = 86400 * TimeSpan::second;
constexpr int64_t unixStart = 719162 * day;    // 1970 counted from the year 1
constexpr int64_t latest = 3652059 * day - 1;  // the last moment of the year 9999
constexpr std::array<std::string_view, 12> months = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                     "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

// Held in a function so that it exists by its first use, even during static initialization. While
// it is empty, the system's clock counts.
std::function<DateTime()>& Clock() {
  static std::function<DateTime()> clock;
  return clock;
}

std::chrono::year_month_day CivilDay(int64_t ticks) {
  // Division cuts towards zero, so a started day before 1970 needs one less: a tick before 1970
  // gives 0 - 1, the last day of 1969.
  return std::chrono::sys_days(std::chrono::days((ticks - unixStart) / day - ((ticks - unixStart) % day < 0)));
}

// Does not check the date; Parse asks Exists before it builds one.
int64_t TicksOfDay(int year, int month, int dayOfMonth) {
  using namespace std::chrono;
  auto date = std::chrono::year(year) / static_cast<unsigned>(month) / static_cast<unsigned>(dayOfMonth);
  return unixStart + sys_days(date).time_since_epoch().count() * day;
}

bool Exists(int year, int month, int dayOfMonth) {
  return year >= 1 && year <= 9999 &&
         (std::chrono::year(year) / static_cast<unsigned>(month) / static_cast<unsigned>(dayOfMonth)).ok();
}

std::string Digits(int64_t value, size_t least) {
  std::string text = std::to_string(value);
  // Pads but never cuts: 123 with at least 2 digits stays "123".
  return text.size() < least ? std::string(least - text.size(), '0') + text : text;
}

// Walks a pattern: a run of one letter is a field, everything else stands for itself. Both stop when told false.
template <class OnField, class OnWords>
bool Walk(std::string_view pattern, std::string_view letters, OnField field, OnWords words) {
  for (size_t i = 0; i < pattern.size();) {
    char c = pattern[i];
    size_t run = std::min(pattern.find_first_not_of(c, i), pattern.size()) - i;
    // A letter that the caller doesn't list is ordinary text.
    if (letters.find(c) != letters.npos) {
      if (!field(c, run)) return false;
      // Quoted words are passed on whole, without their quotes. With no closing quote the
      // apostrophe falls through to the last branch.
      i += run;
    } else if (size_t end = c == '\'' ? pattern.find('\'', i + 1) : pattern.npos; end != pattern.npos) {
      if (!words(pattern.substr(i + 1, end - i - 1))) return false;
      i = end + 1;
    } else {
      // The character after a backslash is literal, even if it is a field letter.
      if (c == '\\' && i + 1 < pattern.size()) ++i;
      if (!words(pattern.substr(i++, 1))) return false;
    }
  }
  return true;
}

// Padded to seven places before the cut, since 50000 ticks are 0.005 seconds: "0050000" gives
// "005" for three digits. The rest is dropped, not rounded.
std::string Fraction(int64_t ticks, size_t digits) { return Digits(ticks % TimeSpan::second, 7).substr(0, digits); }

std::string OffsetText(DateTime date) {
  if (date.Kind() == DateKind::Utc) return "Z";
  if (date.Kind() == DateKind::Unspecified) return "";
  int64_t minutes = (date.Ticks() - date.ToUtc().Ticks()) / (60 * TimeSpan::second);
  // The sign is written apart because both quotient and remainder of a negative number are
  // negative: -210 minutes become "-03:30".
  return (minutes < 0 ? "-" : "+") + Digits(std::abs(minutes) / 60, 2) + ":" + Digits(std::abs(minutes) % 60, 2);
}

}  // namespace

std::string TimeSpan::Text(std::string_view pattern) const {
  // The sign is dropped: a negative span reads like the positive one of the same size.
  TimeSpan size{std::abs(ticks)};
  std::string text;
  Walk(
      pattern, "dhmsf",
      [&](char letter, size_t run) {
        switch (letter) {
          case 'd':
            text += Digits(size.Days(), run);
            break;
          case 'h':
            text += Digits(size.Hours(), run);
            break;
          case 'm':
            text += Digits(size.Minutes(), run);
            break;
          case 's':
            text += Digits(size.Seconds(), run);
            break;
          default:
            text += Fraction(size.ticks, run);
        }
        return true;
      },
      [&](std::string_view words) {
        text += words;
        return true;
      });
  return text;
}

// Out-of-range results stop at the first or last moment instead of wrapping round.
DateTime::DateTime(int64_t ticks, DateKind kind) : ticks(std::clamp<int64_t>(ticks, 0, latest)), kind(kind) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateKind kind)
    : DateTime(TicksOfDay(year, month, day) + (hour * 3600LL + minute * 60 + second) * TimeSpan::second, kind) {}

DateTime DateTime::UtcNow() {
  if (Clock()) return Clock()();
  auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime(unixStart + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100, DateKind::Utc);
}

void DateTime::SetClock(std::function<DateTime()> utcNow) { Clock() = std::move(utcNow); }

DateTime DateTime::FromUnixMs(int64_t milliseconds) {
  // Clamped before the multiplication, which could overflow 64 bits otherwise.
  constexpr int64_t furthest = latest / 10'000;
  return DateTime(unixStart + std::clamp(milliseconds, -furthest, furthest) * 10'000, DateKind::Utc);
}

int DateTime::Year() const { return static_cast<int>(CivilDay(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CivilDay(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CivilDay(ticks).day())); }
TimeSpan DateTime::TimeOfDay() const { return {ticks % day}; }
DateTime DateTime::Date() const { return DateTime(ticks - ticks % day, kind); }

DateTime DateTime::ToLocal() const {
  // An unspecified date is taken for UTC here, but for local time in ToUtc.
  if (kind == DateKind::Local) return *this;
  std::time_t seconds = (ticks - unixStart) / TimeSpan::second;
  std::tm parts{};
  localtime_r(&seconds, &parts);
  // Only the offset comes from the C library; the ticks keep their parts of a second.
  return DateTime(ticks + parts.tm_gmtoff * TimeSpan::second, DateKind::Local);
}

DateTime DateTime::ToUtc() const {
  if (kind == DateKind::Utc) return *this;
  std::tm parts{};
  parts.tm_year = Year() - 1900;
  parts.tm_mon = Month() - 1;
  parts.tm_mday = Day();
  parts.tm_hour = Hour();
  parts.tm_min = Minute();
  parts.tm_sec = Second();
  // Lets mktime find out whether summer time applies on that date; a fixed 0 would put summer
  // dates off where clocks change.
  parts.tm_isdst = -1;
  std::time_t seconds = std::mktime(&parts);
  // mktime knows whole seconds only, so the fraction is added again.
  return DateTime(unixStart + seconds * TimeSpan::second + ticks % TimeSpan::second, DateKind::Utc);
}

int64_t DateTime::ToUnixMs() const { return (ToUtc().ticks - unixStart) / 10'000; }

DateTime DateTime::AddMonths(int count) const {
  // Months are counted through from the year 0, so that years carry over by division. The day then
  // moves back until it exists: 31 January 2023 plus one month gives 24277, which is February
  // 2023, and the day falls to 28.
  int month = Year() * 12 + Month() - 1 + count, last = Day();
  while (last > 28 && !Exists(month / 12, month % 12 + 1, last)) --last;
  return DateTime(TicksOfDay(month / 12, month % 12 + 1, last) + ticks % day, kind);
}

std::string DateTime::Text(std::string_view pattern) const {
  if (pattern == "o") pattern = "yyyy-MM-ddTHH:mm:ss.fffffffK";
  std::string text;
  Walk(
      pattern, "dMyHhmsftK",
      [&](char letter, size_t run) {
        switch (letter) {
          case 'd':
            text += Digits(Day(), run);
            break;
          case 'M':
            // Three or more letters give the short English name, whatever the culture.
            text += run > 2 ? std::string(months[Month() - 1]) : Digits(Month(), run);
            break;
          case 'y':
            text += run > 2 ? Digits(Year(), run) : Digits(Year() % 100, run);
            break;
          case 'H':
            text += Digits(Hour(), run);
            break;
          case 'h':
            // Hours 0 and 12 both read 12, and 13 reads 1.
            text += Digits(Hour() % 12 == 0 ? 12 : Hour() % 12, run);
            break;
          case 'm':
            text += Digits(Minute(), run);
            break;
          case 's':
            text += Digits(Second(), run);
            break;
          case 'f':
            text += Fraction(ticks, run);
            break;
          case 't':
            text += Hour() < 12 ? "AM" : "PM";
            break;
          default:
            text += OffsetText(*this);
        }
        return true;
      },
      [&](std::string_view words) {
        text += words;
        return true;
      });
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  // Fields that the pattern leaves out keep these values. ParseIso relies on it when it reads a
  // time alone and takes its time of day.
  int year = 1, month = 1, dayOfMonth = 1, hour = 0, minute = 0, second = 0;
  std::optional<bool> afternoon;
  std::string_view rest = text;
  // Takes digits greedily between the two bounds: "d" accepts "5" and "23", while "dd" needs two
  // digits and "yyyy" exactly four.
  auto number = [&](int& value, size_t least, size_t most) {
    size_t count = 0;
    for (value = 0; count < most && count < rest.size() && rest[count] >= '0' && rest[count] <= '9'; ++count)
      value = value * 10 + (rest[count] - '0');
    rest.remove_prefix(count);
    return count >= least;
  };
  // Fractions and zones are no fields here, and a month is read as digits even for "MMM".
  bool read = Walk(
      pattern, "dMyHhmst",
      [&](char letter, size_t run) {
        size_t most = std::max<size_t>(run, 2);
        switch (letter) {
          case 'd':
            return number(dayOfMonth, run, most);
          case 'M':
            return number(month, run, most);
          case 'y':
            return number(year, run, most);
          case 'H':
            return number(hour, run, most);
          case 'h':
            // Checked at once, because the remainder taken after the walk would hide a wrong hour.
            return number(hour, run, most) && hour >= 1 && hour <= 12;
          case 'm':
            return number(minute, run, most);
          case 's':
            return number(second, run, most);
          default:
            afternoon = rest.starts_with("PM");
            if (!*afternoon && !rest.starts_with("AM")) return false;
            rest.remove_prefix(2);
            return true;
        }
      },
      [&](std::string_view words) {
        if (!rest.starts_with(words)) return false;
        rest.remove_prefix(words.size());
        return true;
      });
  // 12 AM becomes 0 and 12 PM becomes 12. Without AM or PM the hour counts as morning.
  if (pattern.find('h') != pattern.npos) hour = hour % 12 + (afternoon.value_or(false) ? 12 : 0);
  // Text left over after the pattern makes the whole parse fail.
  if (!read || !rest.empty() || !Exists(year, month, dayOfMonth) || hour > 23 || minute > 59 || second > 59) return {};
  return DateTime(year, month, dayOfMonth, hour, minute, second);
}

std::optional<DateTime> DateTime::ParseIso(std::string_view text) {
  std::string iso = Trim(text);
  auto date = Parse(iso.substr(0, 10), "yyyy-MM-dd");
  if (!date) return {};
  // In range, because a date that has passed this pattern is exactly ten characters long.
  std::string_view rest = std::string_view(iso).substr(10);
  if (rest.empty()) return date;
  if (rest[0] != 'T' && rest[0] != 't' && rest[0] != ' ') return {};
  rest.remove_prefix(1);

  // The date's hyphens are gone by now, so a sign here begins the offset. "06:00:00.25+03:00"
  // splits into "06:00:00", ".25" and "+03:00".
  size_t zone = std::min(rest.find_first_of("Zz+-"), rest.size()), point = std::min(rest.find('.'), zone);
  std::string_view time = rest.substr(0, point), fraction = rest.substr(point, zone - point),
                   offset = rest.substr(zone);
  auto clock = Parse(time, time.size() > 5 ? "HH:mm:ss" : "HH:mm");
  if (!clock) return {};
  DateTime moment = *date + clock->TimeOfDay();
  if (!fraction.empty()) {
    auto part = Decimal::Parse("0" + std::string(fraction));
    if (!part) return {};
    // Digits beyond a tick are cut, so that 0.99999999 gives 9999999 ticks and doesn't spill into
    // the next second.
    moment =
        moment + TimeSpan{std::llround((*part * Decimal(TimeSpan::second)).Rounded(0, Rounding::Truncate).ToDouble())};
  }

  if (offset.empty()) return moment;
  if (offset == "Z" || offset == "z") return moment.As(DateKind::Utc);
  // Read as a time of day, in the forms "+05:30", "+0530" and "+05".
  auto distance = Parse(offset.substr(1), offset.size() > 5 ? "HH:mm" : offset.size() > 3 ? "HHmm" : "HH");
  if (!distance) return {};
  TimeSpan ahead{offset[0] == '-' ? -distance->TimeOfDay().ticks : distance->TimeOfDay().ticks};
  // A clock ahead of UTC shows more, so the offset is taken off: 06:00 at +03:00 is 03:00 UTC. The
  // result is local, whereas a "Z" above leaves it in UTC.
  return (moment - ahead).As(DateKind::Utc).ToLocal();
}

}  // namespace engine
