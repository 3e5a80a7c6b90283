#include "engine/scene/Component.h"

namespace slots {
namespace {

// Add it to an object on a wheel that always has to stand upright, such as a text.
class StaysLevel : public Component {
 public:
  void OnLateFrame() override {
    if (!Host()->IsShown()) return;
    float turned = 0;
    for (Object* one = Host()->Parent(); one; one = one->Parent()) turned += one->Rect().rotation;
    Host()->SetRotation(-turned);
  }
};
const Component::Known<StaysLevel> known;

}  // namespace
}  // namespace slots
