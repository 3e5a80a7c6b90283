#include "engine/ui/Canvas.h"

namespace shell {

// A background that fills the whole screen, though it stands in a panel that keeps clear of cameras and corners.
class EdgeToEdge : public Component {
 public:
  void OnEnable() override { Fit(); }
  void OnLateFrame() override {
    if (Host()->IsShown()) Fit();
  }

 private:
  void Fit() {
    Object* panel = Host()->Parent();
    Object* screen = Canvas::ScreenOf(panel);
    if (!screen) return;
    std::pair now{panel->Version(), screen->Version()};
    if (std::exchange(fitted, now) == now) return;
    Area whole = screen->LocalArea(), inner = panel->LocalArea();
    Host()->SetAnchors({0, 0}, {1, 1});
    Host()->SetOffsets(panel->ToLocal(screen->World()(whole.min)) - inner.min,
                       panel->ToLocal(screen->World()(whole.Max())) - inner.Max());
  }
  std::pair<uint32_t, uint32_t> fitted;
};

namespace {
const Component::Known<EdgeToEdge> known;
}

}  // namespace shell
