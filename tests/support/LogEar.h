#pragma once
#include <functional>
#include <string>

#include "engine/base/Log.h"

// Hears every line that is logged while it lives: its text, or all of it.
class LogEar {
 public:
  explicit LogEar(std::function<void(const std::string& text)> hear)
      : LogEar([hear = std::move(hear)](const engine::LogLine& line) { hear(line.text); }) {}
  explicit LogEar(std::function<void(const engine::LogLine&)> hear) : number(engine::ListenToLog(std::move(hear))) {}
  ~LogEar() { engine::StopListeningToLog(number); }
  LogEar(const LogEar&) = delete;

 private:
  int number;
};
