#pragma once

namespace engine {

// Called at the beginning of each frame: one that has taken long before it draws loads fewer pictures.
void TellFrameStart();

}  // namespace engine
