#include "core/MainThreadDispatcherManager.h"

#include "core/ControllersManager.h"
#include "core/UpdateManager.h"

namespace core {

const Component::Known<MainThreadDispatcherManager> known;

void MainThreadDispatcherManager::OnStart() {
  if (auto* relay = GetController<UpdateManager>()) relay->Updated.Subscribe(this, &MainThreadDispatcherManager::Drain);
}

void MainThreadDispatcherManager::Enqueue(std::function<void()> action) {
  std::lock_guard lock(guard);
  queueMainThread.push_back(std::move(action));
}

void MainThreadDispatcherManager::Drain() {
  for (;;) {
    std::function<void()> action;
    {
      std::lock_guard lock(guard);
      if (queueMainThread.empty()) return;
      action = std::move(queueMainThread.front());
      queueMainThread.pop_front();
    }
    // Outside the lock: the action may wait for a thread that is just handing over another one.
    Guarded("main-thread action", action);
  }
}

}  // namespace core
