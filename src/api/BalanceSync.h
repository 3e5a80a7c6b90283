#pragma once
#include <functional>

#include "engine/Layers.h"
#include "engine/base/Ref.h"

namespace api {

// Call it when the player's money may have changed and no answer contains his whole balance. Asks the casino for it
// until an answer comes, without any popup. `then` runs when the balance is right, or after two seconds.
void SyncBalance(std::function<void()> then = {});

// Returns a function that runs `then` when it is called, but only once. If nobody calls it, `then` runs after two
// seconds.
std::function<void()> SoonAtLatest(Owner* owner, std::function<void()> then);

}  // namespace api
