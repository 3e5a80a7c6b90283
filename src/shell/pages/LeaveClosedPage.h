#pragma once
#include "engine/Layers.h"

namespace shell {

// For a page that a letter or link has opened while what it shows is over, or switched off: leads on to the lobby, and
// says so.
void LeaveClosedPage();

}  // namespace shell
