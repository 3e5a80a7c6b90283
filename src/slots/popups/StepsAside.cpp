#include "engine/ui/CanvasGroup.h"

namespace slots {
namespace {

// Add it to an object that has to disappear while something else opens over its place. "for": what opens.
class StepsAside : public Component {
 public:
  void OnFrame() override {
    auto shows = [](const auto& one) { return one && one->IsActive() && one->GetAlpha() > 0; };
    bool isOpen = std::ranges::any_of(groups, shows);
    if (isOpen && object->IsActive()) {
      object->SetActive(false);
      isAside = true;
    } else if (!isOpen && std::exchange(isAside, false)) object->SetActive(true);
  }

 private:
  Ref<Object> object = field("object");
  std::vector<Ref<CanvasGroup>> groups = field("for");
  bool isAside = false;  // hidden by this component; others may hide the object, too
};

const Component::Known<StepsAside> known;

}  // namespace
}  // namespace slots
