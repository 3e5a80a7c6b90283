#pragma once
#include "engine/draw/Picture.h"

namespace engine {

// The part of a picture without its shadow, its glow and empty edges. (0, 0) is the lower left corner of the picture,
// and (1, 1) the upper right one. Returns the whole picture if its pixels haven't been read yet.
Area OpaquePart(const Picture& picture);

}  // namespace engine
