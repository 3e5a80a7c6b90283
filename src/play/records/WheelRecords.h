#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace play {

// A sector of a wheel. The wheel of fortune and the super wheel send the same form.
struct WheelConfig {
  Decimal amount = field("amount");
  int id = field("id");
  std::string prizeType = field("prize_type");
};

using WheelOfFortuneConfig = WheelConfig;
using SuperWheelConfig = WheelConfig;

// What the lobby knows of a wheel.
struct LobbyWheelData {
  bool locked = field("locked");
  std::string description = field("description");
  bool started = field("started");  // whether a spin is unfinished
  std::vector<WheelConfig> config = field("config");
  Json playerBalance = raw("playerBalance");

  void SetStartedState(bool isStarted) { started = isStarted; }
};

}  // namespace play
