/*
 * Passes the frame on to subscribers and derives a slower event from the summed frame times.
 */
#include "core/UpdateManager.h"

#include "engine/scene/World.h"

namespace core {

const Component::Known<UpdateManager> known;

void UpdateManager::OnFrame() {
  Updated.Raise();
  // Without subscribers the sum stays 0, so the first one waits a full second.
  timer = SecondUpdated.HasSubscribers() ? timer + Time().delta : 0;
  if (timer < 1) return;
  // The excess is dropped: after 1.3 seconds counting starts at 0, not at 0.3.
  timer = 0;
  SecondUpdated.Raise();
}

Routine UpdateManager::Delay(float time, std::function<void()> callback) {
  co_await Seconds(time);
  if (callback) callback();
}

}  // namespace core
