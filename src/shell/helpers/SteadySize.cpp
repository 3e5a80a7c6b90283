#include "engine/scene/Component.h"

namespace shell {

// Words on something that is drawn smaller where it waits: they keep the size in which they can be read.
class SteadySize : public Component {
 public:
  void OnLateFrame() override {
    float above = Ref(Host()->Parent())->World().Direction({0, 1}).Length();
    if (above > 0.01f) Host()->SetScale(1 / above);
  }
};

namespace {
const Component::Known<SteadySize> known;
}

}  // namespace shell
