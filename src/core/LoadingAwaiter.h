#pragma once
#include <vector>

#include "core/Manager.h"

namespace core {

// Something that must be ready before the client leaves its loading screen.
class ILoadable {
 public:
  virtual ~ILoadable() = default;
  virtual bool IsComplete() const = 0;
};

// Whether the loading screen may go: everything that registered is ready, and no page or popup holds it.
class LoadingAwaiter : public Manager {
 public:
  void AddLoadable(ILoadable* loadable);
  void RemoveLoadable(ILoadable* loadable);
  void PauseLoading() { isPaused = true; }
  void ResumeLoading() { isPaused = false; }  // one ends any number of pauses
  bool IsPaused() const { return isPaused; }
  bool IsComplete() const;

 private:
  std::vector<Ref<ILoadable>> loadables;
  bool isPaused = false;
};

}  // namespace core
