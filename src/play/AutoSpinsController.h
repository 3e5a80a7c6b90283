#pragma once
#include <string>

#include "core/IActivatable.h"
#include "core/Manager.h"

namespace play {

// May the next automatic spin start, and does auto play go on after free spins?
class AutoSpinsController : public Manager {
 public:
  bool IsAutopinsAvailable() const { return !blocker || !blocker->IsActive(); }
  void SetAutoSpinsBlocker(IActivatable* activatable) { blocker = activatable; }  // one at a time; nullptr: none
  bool GetAutoSpinsContinueParam(const std::string& gameServerId) const;
  bool ShowTooltip() const;
  float GetContinueDelay() const;

 private:
  Ref<IActivatable> blocker;
};

}  // namespace play
