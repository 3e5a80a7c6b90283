#pragma once
#include <atomic>
#include <deque>
#include <functional>

#include "engine/scene/Component.h"

namespace core {

// One check of the vendor's library at a time. An action begins its check with `Lock` and ends it with `Unlock`; the
// next one runs a frame later at the earliest.
class VendorDependencyCheckerLock : public Component {
 public:
  void AddDependencyCheckerInQueue(std::function<void()> action);
  void Lock() { isLocked = true; }
  void Unlock() { isLocked = false; }  // on any thread

  void OnCreate() override;

 private:
  Routine Keep();

  std::atomic<bool> isLocked = false;
  std::deque<std::function<void()>> actions;  // the first one runs now
  Routine keeper;
};

}  // namespace core
