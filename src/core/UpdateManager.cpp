#include "core/UpdateManager.h"

#include "engine/scene/World.h"

namespace core {

const Component::Known<UpdateManager> known;

void UpdateManager::OnFrame() {
  OnUpdate.Raise();
  timer = OnSecondUpdate.HasSubscribers() ? timer + Time().delta : 0;
  if (timer < 1) return;
  timer = 0;
  OnSecondUpdate.Raise();
}

Routine UpdateManager::Delay(float time, std::function<void()> callback) {
  co_await Seconds(time);
  if (callback) callback();
}

}  // namespace core
