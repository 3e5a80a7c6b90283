#include "shell/pages/CustomPageBehaviorController.h"

namespace shell {
namespace {
const Component::Known<CustomPageBehaviorController> known;
}

void CustomPageBehaviorController::AddBehavior(ICustomPageBehavior* behavior) {
  if (std::find(customBehaviors.begin(), customBehaviors.end(), behavior) == customBehaviors.end())
    customBehaviors.push_back(behavior);
}

void CustomPageBehaviorController::RemoveBehavior(ICustomPageBehavior* behavior) {
  std::erase(customBehaviors, behavior);
}

ICustomPageBehavior* CustomPageBehaviorController::Find(PageId page, SubPageId subPage) const {
  for (const auto& behavior : customBehaviors)
    if (behavior && (behavior->SubPage() == subPage || behavior->Page() == page)) return behavior;
  return nullptr;
}

}  // namespace shell
