#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Lights run around the frame of a cell, for example of one that was picked. Call it after the frame was shown: they
// stop when it is hidden. `reels` is the object that ReelGrid has filled.
void SparkleAround(const Object& reels, int reel, int row);

}  // namespace slots
