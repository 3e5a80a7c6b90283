#include "engine/ui/CanvasGroup.h"

namespace slots {
namespace {

// An object that isn't there while something opens over its place. "for": what opens.
class StepsAside : public Component {
 public:
  void OnFrame() override {
    auto shows = [](const auto& one) { return one && one->IsActive() && one->GetAlpha() > 0; };
    bool isOpen = std::ranges::any_of(groups, shows);
    if (object->IsActive() == isOpen) object->SetActive(!isOpen);
  }

 private:
  Ref<Object> object = field("object");
  std::vector<Ref<CanvasGroup>> groups = field("for");
};

const Component::Known<StepsAside> known;

}  // namespace
}  // namespace slots
