#pragma once

namespace engine {

// Something large is gone for good: what was freed goes back to the machine. That takes some milliseconds, so it
// waits for a frame that leaves time.
void WantMemoryBack();
void GiveMemoryBack();  // does so, if `WantMemoryBack` was called

}  // namespace engine
