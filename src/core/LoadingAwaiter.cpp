/*
 * Keeps a list of what must be ready and asks it anew at each call.
 */
#include "core/LoadingAwaiter.h"

namespace core {
namespace {

const Component::Known<LoadingAwaiter> known;

}  // namespace

void LoadingAwaiter::AddLoadable(ILoadable* loadable) {
  // Removing first keeps an object from standing in the list twice.
  RemoveLoadable(loadable);
  if (loadable) loadables.emplace_back(loadable);
}

void LoadingAwaiter::RemoveLoadable(ILoadable* loadable) {
  std::erase_if(loadables, [&](const auto& one) { return one.Get() == loadable; });
}

// An empty list or an empty reference counts as ready, but a pause outranks both.
bool LoadingAwaiter::IsComplete() const {
  return !isPaused &&
         std::all_of(loadables.begin(), loadables.end(), [](const auto& one) { return !one || one->IsComplete(); });
}

}  // namespace core
