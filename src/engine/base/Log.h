#pragma once
#include <functional>
#include <source_location>
#include <string>
#include <utility>

#include "engine/Layers.h"

namespace engine {

enum class LogType { Error, Assert, Warning, Log, Exception };

// The engine's log stream. Anybody may write, on any thread; listeners are called on the writer's thread.
struct LogLine {
  LogType type;
  std::string text;
  std::string place;  // file:line of the writer
  std::source_location writer;
};

void WriteLog(LogType type, std::string text, std::source_location place = std::source_location::current());

// Writes to the log, whose lines `LogSaver` keeps for the support team.
struct MQLogger {
  using Place = std::source_location;
  static void Log(std::string text, Place place = Place::current()) { WriteLog(LogType::Log, std::move(text), place); }
  static void LogWarning(std::string text, Place place = Place::current()) {
    WriteLog(LogType::Warning, std::move(text), place);
  }
  static void LogError(std::string text, Place place = Place::current()) {
    WriteLog(LogType::Error, std::move(text), place);
  }
};

// Returns the number to stop listening with.
int ListenToLog(std::function<void(const LogLine&)> listener);
void StopListeningToLog(int number);

// Runs something that others wrote (a hook, a handler, a callback). What it throws becomes one log line that names it,
// and the frame goes on.
void LogCaught(std::string_view what, std::source_location place);  // call inside a catch block
template <class F>
bool Guarded(std::string_view what, F&& run, std::source_location place = std::source_location::current()) {
  try {
    run();
    return true;
  } catch (...) {
    LogCaught(what, place);
    return false;
  }
}

}  // namespace engine
