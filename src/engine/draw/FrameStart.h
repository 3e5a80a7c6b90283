#pragma once

namespace engine {

// Called at the beginning of each frame: one that has taken long before it draws loads fewer pictures.
void TellFrameStart();
double WorkOfThread();  // what this thread has computed so far, in seconds

}  // namespace engine
