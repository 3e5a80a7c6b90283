#pragma once
#include "engine/base/Enum.h"

namespace core {

// What the casino tells a player inside the client.
NAMED_ENUM(NotificationType, InApp = 0, News = 1, Quiz = 2)

}  // namespace core
