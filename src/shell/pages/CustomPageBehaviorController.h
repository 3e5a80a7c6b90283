#pragma once
#include <vector>

#include "core/Manager.h"
#include "shell/pages/IPage.h"

namespace shell {

// Implemented by features that decide what happens when the player leaves their page, such as an invitation to a
// battle. While one of its two places is visible, it is asked instead of the page navigator.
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
  ICustomPageBehavior* Find(PageId page, SubPageId subPage) const;  // the first that has one of these places

 private:
  std::vector<Ref<ICustomPageBehavior>> customBehaviors;
};

}  // namespace shell
