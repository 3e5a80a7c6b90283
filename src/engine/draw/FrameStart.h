#pragma once

namespace engine {

// Whoever drives the frames tells where each begins: one that has done much before it draws takes in fewer pictures.
void TellFrameStart();

}  // namespace engine
