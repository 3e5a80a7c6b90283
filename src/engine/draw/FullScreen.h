#pragma once

namespace engine {

// Whether the window covers the whole screen of this machine.
bool IsFullScreen();
void SetFullScreen(bool on);

}  // namespace engine
