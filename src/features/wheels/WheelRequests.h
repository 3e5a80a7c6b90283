#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/wheels/Wheels.h"

namespace features::wheels {

// Bonus wheels.
struct WheelRequests : Builders {
  static Request LobbyWheel(const std::string& url) { return MakeUrl(GET, url); }
  static Request GetWheelsCount() { return Quietly(Make(GET, Key::WheelsPopupCount)); }
  static Request LoadAllWheels(const std::string& url) { return MakeUrl(GET, url); }
};

}  // namespace features::wheels
