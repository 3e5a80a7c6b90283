#pragma once
#include "app/Layers.h"

namespace app {

// Players find the client in the desktop's menu once they have started it, and links to it open it. Where its folder is
// moved, the next start says so.
void AddToDesktop();

}  // namespace app
