#pragma once
#include "services/audio/AudioTrack.h"

namespace services {

// A track for a name that a game has no sound for yet, by what the name says: assets/sounds/starter.json. Nothing when
// it says nothing.
std::shared_ptr<AudioTrack> MakeStarterTrack(const std::string& name);

}  // namespace services
