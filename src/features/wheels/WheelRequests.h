#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/wheels/Wheels.h"

namespace features::wheels {

// Bonus wheels.
struct WheelRequests {
  static Request LobbyWheel(const std::string& url) { return Make(GET, {"LobbyWheel", url}); }
  static Request GetWheelsCount() { return Quietly(Make(GET, {"WheelsPopupCount", "/api/v2/lobby/wheels/count"})); }
  static Request LoadAllWheels(const std::string& url) { return Make(GET, {"LobbyWheels", url}); }
};

}  // namespace features::wheels
