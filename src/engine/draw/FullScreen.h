#pragma once

namespace engine {

// Whether the window covers the whole screen of this machine.
bool IsFullScreen();
void SetFullScreen(bool on);

// He is in another window, and something here doesn't wait for him: the desktop marks this one until he looks.
void AskForAttention();

}  // namespace engine
