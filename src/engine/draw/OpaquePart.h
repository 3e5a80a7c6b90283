#pragma once
#include "engine/draw/Picture.h"

namespace engine {

// Where a picture is drawn in earnest, from 0 to 1 from its lower left corner: beyond lie its shadow, its glow, or
// nothing. All of it, if its pixels weren't read yet.
Area OpaquePart(const Picture& picture);

}  // namespace engine
