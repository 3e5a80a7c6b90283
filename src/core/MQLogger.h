#pragma once
#include "engine/base/Log.h"

namespace core {

// The client's log. Its lines join the engine's own, and the log saver keeps both for the support team.
struct MQLogger {
  using Place = std::source_location;
  static void Log(std::string text, Place place = Place::current()) { LogInfo(std::move(text), place); }
  static void LogWarning(std::string text, Place place = Place::current()) {
    engine::LogWarning(std::move(text), place);
  }
  static void LogError(std::string text, Place place = Place::current()) { engine::LogError(std::move(text), place); }
};

}  // namespace core
