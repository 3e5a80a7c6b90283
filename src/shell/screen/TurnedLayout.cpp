#include "engine/device/Display.h"
#include "engine/ui/LayoutGroup.h"

namespace shell {

// Beside a HorizontalLayoutGroup and a VerticalLayoutGroup: columns while the screen lies, one below the other while it
// stands.
class TurnedLayout : public Component {
 public:
  void OnCreate() override {
    Display::Shared().Changed.Subscribe(this, &TurnedLayout::Turn);
    Turn();
  }

 private:
  void Turn() {
    bool isPortrait = Display::Shared().IsPortrait();
    Ref(Get<HorizontalLayoutGroup>())->SetEnabled(!isPortrait);
    Ref(Get<VerticalLayoutGroup>())->SetEnabled(isPortrait);
  }
};

namespace {
const Component::Known<TurnedLayout> known;
}

}  // namespace shell
