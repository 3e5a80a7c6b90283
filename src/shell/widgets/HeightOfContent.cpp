#include "engine/device/Display.h"
#include "engine/ui/Layout.h"

namespace shell {

// A list that is as high as what it holds, and scrolls from a certain height on. "uprightAtMost": there is more room
// while the phone stands.
class HeightOfContent : public Component, public ILayoutElement {
 public:
  Wish GetWish(Axis axis) const override {
    if (axis == Axis::Horizontal || !content) return {};
    float height = std::min(Display::Shared().IsPortrait() ? uprightAtMost : atMost,
                            layout::PreferredSize(content, Axis::Vertical));
    return {height, height, 0};
  }
  int LayoutPriority() const override { return 2; }
  void OnFrame() override {
    float height = GetWish(Axis::Vertical).preferred;
    if (std::exchange(shown, height) != height) layout::Mark(Host());
  }

 private:
  Ref<Object> content = field("content");
  float atMost = field("atMost", 300.0f), uprightAtMost = field("uprightAtMost", atMost);
  float shown = -1;
};

namespace {
const Component::Known<HeightOfContent> known;
}

}  // namespace shell
