#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Something runs around the frame of a cell, such as one that was picked, until the frame is hidden. `reels` holds them
// all (ReelGrid).
void SparkleAround(const Object& reels, int reel, int row);

}  // namespace slots
