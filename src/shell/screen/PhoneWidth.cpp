#include "engine/device/Display.h"
#include "engine/ui/Canvas.h"

namespace shell {

// Games are arranged for phones. On a broader upright screen, such as one of 3:4, its object is only as wide as a phone
// of the same height, and stands in the middle. Backgrounds reach further by `EdgeToEdge`.
class PhoneWidth : public Component {
 public:
  void OnEnable() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit() {
    const Object* screen = Canvas::ScreenOf(Host());
    if (!screen) return;
    const Vec2 size = screen->Size();
    const float spare = Display::Shared().IsPortrait() ? std::max(0.0f, size.x - size.y * 9 / 16) / 2 : 0;
    if (std::exchange(margin, spare) != spare) Host()->SetOffsets({spare, 0}, {-spare, 0});
  }
  float margin = 0;
};

namespace {
const Component::Known<PhoneWidth> known;
}

}  // namespace shell
