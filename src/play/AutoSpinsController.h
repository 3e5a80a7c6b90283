#pragma once
#include <string>

#include "core/IActivatable.h"
#include "core/Manager.h"

namespace play {

// Says whether the next automatic spin may start, and whether automatic spins go on after free spins.
class AutoSpinsController : public Manager {
 public:
  bool MayGoOn() const { return !blocker || !blocker->IsActive(); }
  // No automatic spin starts while this is active. There is only one: the last that was set.
  void SetAutoSpinsBlocker(IActivatable* activatable) { blocker = activatable; }
  void RemoveAutoSpinsBlocker(const IActivatable* own) {
    if (blocker == own) blocker = nullptr;
  }
  bool GetAutoSpinsContinueParam(const std::string& gameServerId) const;
  bool ShowTooltip() const;
  float GetContinueDelay() const;

 private:
  Ref<IActivatable> blocker;
};

}  // namespace play
