#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "features/payments/Payments.h"

namespace features::payments {
namespace {

// Explains something while a finger or the mouse rests on its sign, and a moment longer.
class TransactionsToolTip : public Component, public IPointerEnter, public IPointerExit {
 public:
  void OnPointerEnter(PointerEvent&) override {
    leaving.Kill();
    FadeTo(canvasGroup.Get(), 1, activatingTime);
  }
  void OnPointerExit(PointerEvent&) override {
    leaving.Kill();
    leaving = CallLater(this, deactivateDelay, [this] { FadeTo(canvasGroup.Get(), 0, activatingTime); });
  }
  void OnDisable() override {
    leaving.Kill();
    canvasGroup->SetAlpha(0);
  }

 private:
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float activatingTime = field("activatingTime", 0.4f), deactivateDelay = field("deactivateDelay", 1.5f);
  Tween leaving;
};

const Component::Known<TransactionsToolTip> known;

}  // namespace
}  // namespace features::payments
