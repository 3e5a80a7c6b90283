#pragma once
#include <deque>
#include <functional>
#include <mutex>

#include "core/Manager.h"

namespace core {

// Brings what other threads want done to the main thread, in the order in which it was handed over.
class MainThreadDispatcherManager : public Manager {
 public:
  void Enqueue(std::function<void()> action);  // any thread

  void OnStart() override;

 private:
  void Drain();  // until nothing is left: an action may hand over another

  std::mutex guard;
  std::deque<std::function<void()>> queueMainThread;
};

}  // namespace core
