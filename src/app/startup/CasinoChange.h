#pragma once
#include "engine/Layers.h"

namespace app {

// What this device remembers belongs to the casino that the client was packed for: one that was packed for another
// begins as if it had never been here. Call it before anything is read.
void ForgetOtherCasino();

}  // namespace app
