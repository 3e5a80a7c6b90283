/*
 * Takes a line from a writer to the error output and to the listeners, on the writer's own thread.
 * Repeated faults are thinned out first, then the text is masked, so neither output sees the raw
 * text. One mutex guards the listeners, the mask and the repeat counts, but it is let go before a
 * mask or listener runs, since both are foreign code that may call back into the log.
 */
#include "engine/base/Log.h"

#include "engine/base/LogMask.h"
#include "engine/base/Program.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
namespace {

using Listener = std::function<void(const LogLine&)>;
std::mutex guard;
int lastNumber = 0;
std::vector<std::pair<int, std::shared_ptr<Listener>>>& Listeners() {
  // Never destroyed, so that a static object can still log from its destructor.
  static auto& listeners = *new std::vector<std::pair<int, std::shared_ptr<Listener>>>;
  return listeners;
}

// Indexed by the value of LogType: a new kind needs its name at the same position.
constexpr std::string_view names[] = {"ERROR", "ASSERT", "WARNING", "", "FAULT"};

using Masking = std::function<std::string(std::string_view)>;
std::shared_ptr<const Masking>& Mask() {
  static auto& mask = *new std::shared_ptr<const Masking>;
  return mask;
}

// A fault that comes back each frame would fill every log and report. After ten times only each tenfold is told.
bool IsTold(LogType type, std::string& text, const std::source_location& place) {
  if (type == LogType::Log || type == LogType::Warning) return true;
  static auto& seen = *new std::map<size_t, size_t>;
  // Taken before the count is added to the text, so repeats from one line of code share a key.
  size_t key = std::hash<std::string>()(text) ^ (std::hash<const void*>()(place.file_name()) + place.line());
  std::lock_guard lock(guard);
  if (seen.size() > 1000) seen.clear();
  // The smallest power of ten, from 10 up, that reaches `times`: the 11th to 99th find 100 and
  // stay silent, the 100th is told with its count.
  size_t times = ++seen[key], power = 10;
  while (power < times) power *= 10;
  if (times > 10 && times != power) return false;
  if (times > 10) text += " (" + std::to_string(times) + " times)";
  return true;
}

}  // namespace

void MaskLog(Masking mask) {
  auto shared = std::make_shared<const Masking>(std::move(mask));
  std::lock_guard lock(guard);
  Mask() = std::move(shared);
}

std::string Masked(std::string text) {
  std::unique_lock held(guard);
  // The copy keeps this mask alive if another thread sets a new one while it runs.
  auto mask = Mask();
  held.unlock();
  return mask && *mask ? (*mask)(text) : text;
}

void WriteLog(LogType type, std::string text, std::source_location place) {
  if (!IsTold(type, text, place)) return;
  text = Masked(std::move(text));
  std::string_view file = place.file_name();
  // Without a slash rfind gives npos, and npos + 1 wraps to 0: the whole name stays.
  file.remove_prefix(std::min(file.size(), file.rfind('/') + 1));
  LogLine line{type, std::move(text), std::string(file) + ":" + std::to_string(place.line()), place};
  std::string_view name = names[static_cast<int>(type)];
  // Desktops keep for months what their programs write here.
  static const bool tellsAll = !IsInstalled();
  if (tellsAll || (type != LogType::Log && type != LogType::Warning))
    std::fprintf(stderr, "%.*s%s%s  (%s)\n", static_cast<int>(name.size()), name.data(), name.empty() ? "" : ": ",
                 line.text.c_str(), line.place.c_str());
  std::vector<std::shared_ptr<Listener>> all;
  {
    // Copied so that listeners may add or remove others while they run. One that is removed
    // meanwhile may still hear this line.
    std::lock_guard lock(guard);
    for (auto& [number, listener] : Listeners()) all.push_back(listener);
  }
  static thread_local bool inside = false;  // a listener that logs must not hear itself
  if (std::exchange(inside, true)) return;
  for (auto& listener : all) {
    try {
      (*listener)(line);
    } catch (...) {
    }
  }
  inside = false;
}

int ListenToLog(std::function<void(const LogLine&)> listener) {
  std::lock_guard lock(guard);
  Listeners().emplace_back(++lastNumber, std::make_shared<Listener>(std::move(listener)));
  return lastNumber;
}

void StopListeningToLog(int number) {
  std::lock_guard lock(guard);
  std::erase_if(Listeners(), [&](const auto& entry) { return entry.first == number; });
}

void LogCaught(std::string_view what, std::source_location place) {
  std::string text(what);
  try {
    // Throws the caught exception again to learn its type; outside a catch block this would end
    // the program.
    throw;
  } catch (const std::exception& failure) {
    text += std::string(": ") + failure.what();
  } catch (...) {
    text += ": something unknown was thrown";
  }
  WriteLog(LogType::Exception, std::move(text), place);
}

}  // namespace engine
