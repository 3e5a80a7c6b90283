#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Add it to an object that serves only while nothing happens, such as the numbers of the lines. Upright, where there is
// little room, the words of a `Toast` may stand in its place; it isn't there meanwhile.
class MakesWay : public Component {};

}  // namespace slots
