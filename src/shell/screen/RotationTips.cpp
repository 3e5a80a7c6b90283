#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace shell {
namespace {

// Covers the screen while it is held upright.
class RotationTipsView : public Component {
 public:
  void OnEnable() override {
    Display::Shared().Changed.Subscribe(this, &RotationTipsView::Turn);
    Cover(isLocked = Display::Shared().IsPortrait(), 0);
  }
  void OnDisable() override { Display::Shared().Changed.Unsubscribe(this, &RotationTipsView::Turn); }

 private:
  void Turn() {
    bool portrait = Display::Shared().IsPortrait();
    if (std::exchange(isLocked, portrait) != portrait) Cover(portrait, timeFade);
  }
  void Cover(bool on, float seconds) {
    canvasGroup->SetBlocksRaycasts(on);
    FadeAnew(canvasGroup.Get(), on ? maxAlfa : 0, seconds);
  }
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float maxAlfa = field("maxAlfa", 1.0f), timeFade = field("timeFade", 0.3f);
  bool isLocked = false;
};

const Component::Known<RotationTipsView> known;

}  // namespace
}  // namespace shell
