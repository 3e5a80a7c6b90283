#pragma once

namespace engine {

// What was freed goes back to the machine: after something large is gone for good.
void GiveMemoryBack();

}  // namespace engine
