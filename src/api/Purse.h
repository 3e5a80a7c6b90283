#pragma once
#include "engine/Rooms.h"

namespace api {

// The player's money may have moved, and no answer has told it whole: the profile is asked for until it has come,
// without a word to him. `then` hears it when his purse is right, or after two seconds.
void FollowPurse(std::function<void()> then = {});

}  // namespace api
