#pragma once
#include "services/audio/AudioTrack.h"

namespace services {

// A track for a name that a game has no track for, by what the name says (assets/sounds/starter.json): from the game's
// own set in `folder`, or else a sound that serves all. Nothing when the name says nothing.
std::shared_ptr<AudioTrack> MakeStarterTrack(const std::string& name, const std::string& folder);

}  // namespace services
