#pragma once
#include "core/EventBusController.h"

namespace core {

enum class ProgressTypeEvent { LastWinFromExitGame };

// An amount that tutorials and rewards follow.
struct ProgressFloatEvent {
  double value = 0;
  ProgressTypeEvent type = ProgressTypeEvent::LastWinFromExitGame;
};

}  // namespace core
