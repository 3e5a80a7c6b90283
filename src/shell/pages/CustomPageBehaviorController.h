#pragma once
#include <vector>

#include "core/Manager.h"
#include "shell/pages/IPage.h"

namespace shell {

// A feature that must be asked before the player leaves it, an invitation to a battle for one. It stands in for the
// navigator while one of its two places is shown.
class ICustomPageBehavior {
 public:
  virtual ~ICustomPageBehavior() = default;
  virtual PageId Page() const = 0;
  virtual SubPageId SubPage() const = 0;
  virtual void ReturnToPreviousPage() = 0;
  virtual void ActivatePage(PageId page, const Param& param, bool overlap) = 0;
  virtual void TryActivateSubPage(SubPageId subPage, const Param& param, bool overlap) = 0;
};

class CustomPageBehaviorController : public Manager {
 public:
  void AddBehavior(ICustomPageBehavior* behavior);
  void RemoveBehavior(ICustomPageBehavior* behavior);
  void ClearBehaviors() { customBehaviors.clear(); }
  ICustomPageBehavior* Find(PageId page, SubPageId subPage) const;  // the first for either place

 private:
  std::vector<Ref<ICustomPageBehavior>> customBehaviors;
};

}  // namespace shell
