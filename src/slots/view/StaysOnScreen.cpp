#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"

namespace slots {
namespace {

// What would reach over the left or right edge of the screen, such as a long sum on the first reel, moves inwards.
class StaysOnScreen : public Component {
 public:
  void OnLateFrame() override {
    Object* own = Host();
    const Object* root = Canvas::ScreenOf(own);
    if (!own->IsShown() || !root || !own->Parent()) return;
    const float size = own->Parent()->World()({1, 0}).x - own->Parent()->World()({0, 0}).x;  // another in portrait
    if (size <= 0) return;
    Area screen = root->LocalArea(), area = own->LocalArea();
    const float shift = moved * size;
    float left = own->World()(area.min).x - shift, right = own->World()(area.Max()).x - shift;  // by itself
    float edge = root->World()(screen.min).x + margin, otherEdge = root->World()(screen.Max()).x - margin;
    float wanted = (std::max(0.0f, edge - left) - std::max(0.0f, right - otherEdge)) / size;
    if (std::abs(wanted - moved) < 0.5f) return;
    Vec2 place = own->WorldPosition();
    own->SetWorldPosition({place.x + (wanted - moved) * size, place.y});
    moved = wanted;
  }

 private:
  static constexpr float margin = 6;
  float moved = 0;  // as its parent measures
};

const Component::Known<StaysOnScreen> known;

}  // namespace
}  // namespace slots
