#pragma once
#include <vector>

#include "engine/motion/Tween.h"

namespace engine {

// For designers: while it is on, what follows a path (`FollowPath`) shows it as a line with its points.
void SetPathsShown(bool on);
bool ArePathsShown();
Object* DrawPath(Object* parent, const std::vector<Vec2>& worldPoints, PathKind kind);

}  // namespace engine
