#pragma once
#include "engine/base/Event.h"

namespace core {

// What the client writes down for its saved log. Whoever keeps that log listens; without one the lines are dropped.
struct MQLogger {
  static void Log(const std::string& text) { Written.Raise(LogType::Log, text); }
  static void LogWarning(const std::string& text) { Written.Raise(LogType::Warning, text); }
  // An error says who wrote it: "DEV_ERROR: " and the caller's place before the text.
  static void LogError(const std::string& text, std::source_location place = std::source_location::current());

  static inline Event<LogType, const std::string&> Written;
};

}  // namespace core
