#include "slots/popups/StepsAside.h"

namespace slots {
namespace {
const Component::Known<StepsAside> known;
}

void StepsAside::OnFrame() {
  auto shows = [](const auto& one) { return one && one->IsActive() && one->GetAlpha() > 0; };
  bool isOpen = std::ranges::any_of(groups, shows);
  if (isOpen && object->IsActive()) {
    object->SetActive(false);
    isAside = true;
  } else if (!isOpen && std::exchange(isAside, false)) object->SetActive(true);
}

const Object* StepsAside::ComesBack(const Object* who) const {
  if (!isAside || std::ranges::any_of(groups, [who](const auto& one) { return one && one->Host() == who; }))
    return nullptr;
  auto* group = object->Get<CanvasGroup>();
  return group && group->GetAlpha() <= 0 ? nullptr : object.Get();
}

}  // namespace slots
