// No page uses it yet.
#include "engine/ui/Action.h"
#include "engine/ui/Selectable.h"

namespace shell {

// For such a scenario: gives a button other colours.
class SensoryTriggerButtonColorChange : public Component {
 public:
  void ActivateSequence() {
    if (auto* one = button ? button.Get() : Get<Selectable>()) one->SetColors(colors);
  }

 private:
  Ref<Selectable> button = field("button");
  ColorBlock colors = field("colors");
};

namespace {
const Component::Known<SensoryTriggerButtonColorChange> colorChange;
const Action::Known activate("ActivateSequence", &SensoryTriggerButtonColorChange::ActivateSequence);
}  // namespace

}  // namespace shell
