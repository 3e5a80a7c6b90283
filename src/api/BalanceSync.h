#pragma once
#include <functional>

#include "engine/Layers.h"
#include "engine/base/Ref.h"

namespace api {

// The player's money may have moved, and no answer has told it whole: the profile is asked for until it has come,
// without a word to him. `then` hears it when his balance is right, or after two seconds.
void SyncBalance(std::function<void()> then = {});

// For what the player should know first, but needn't wait for: the first call runs `then`, or two seconds that pass.
std::function<void()> SoonAtLatest(Owner* owner, std::function<void()> then);

}  // namespace api
