#include "engine/ui/Toggle.h"

namespace shell {

// A row that switches wherever it is touched.
class SwitchOfRow : public Component, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent& event) override {
    if (toggle) toggle->OnPointerClick(event);
  }

 private:
  Ref<Toggle> toggle = field("switch");
};

namespace {
const Component::Known<SwitchOfRow> known;
}

}  // namespace shell
