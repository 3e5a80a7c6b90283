#pragma once
#include <functional>

#include "services/popups/IPopup.h"

namespace services {

// Calls `run` once the player sees the popup; not at all if it goes while it still waits for its turn. What counts as
// told or given is noted then.
void WhenPopupShown(IPopup* popup, std::function<void()> run);

}  // namespace services
