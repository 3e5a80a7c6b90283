/*
 * Runs queued checks one after another and keeps one instance of the queue across scene loads. An
 * idle queue starts an action at once; a routine then waits for the lock to open before it starts
 * the next.
 */
#include "core/vendor/VendorDependencyCheckerLock.h"

#include "core/ControllersManager.h"

namespace core {
namespace {

const Component::Known<VendorDependencyCheckerLock> known;
Ref<VendorDependencyCheckerLock> first;  // survives restarts of the scenes: a check may be under way

}  // namespace

void VendorDependencyCheckerLock::OnCreate() {
  if (!first) {
    first = this;
    if (!Host()->Parent()) Host()->SurviveSceneLoads();
  }
  if (!GetController<VendorDependencyCheckerLock>()) ControllersManager::Instance().AddController(first);
  if (first != this) Destroy();
}

void VendorDependencyCheckerLock::AddDependencyCheckerInQueue(std::function<void()> action) {
  actions.push_back(std::move(action));
  if (keeper.IsRunning()) return;
  Guarded("vendor check", actions.front());
  keeper = Keep();
}

Routine VendorDependencyCheckerLock::Keep() {
  while (!actions.empty()) {
    while (isLocked) co_await NextFrame();
    // The running action keeps its place at the front until its check has ended.
    actions.pop_front();
    if (!actions.empty()) Guarded("vendor check", actions.front());
  }
}

}  // namespace core
