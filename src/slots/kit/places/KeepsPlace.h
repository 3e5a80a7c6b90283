#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Add it to a picture that a round shows and the player reads, such as a ring of symbols: what has a `StepsAside` gives
// way to it as to a text.
class KeepsPlace : public Component {};

}  // namespace slots
