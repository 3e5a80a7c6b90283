#pragma once
#include "engine/base/Log.h"

// Hears every line that is logged while it lives.
class LogEar {
 public:
  explicit LogEar(std::function<void(const std::string& text)> hear)
      : number(engine::ListenToLog([hear = std::move(hear)](const engine::LogLine& line) { hear(line.text); })) {}
  ~LogEar() { engine::StopListeningToLog(number); }
  LogEar(const LogEar&) = delete;

 private:
  int number;
};
