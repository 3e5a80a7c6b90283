#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "features/turbo/TurboGameManager.h"
#include "play/partners/SlotPopupPartners.h"

namespace features::turbo {

// On a popup that opens or closes a feature of the slot: tells it once the popup has gone. On one that opens free spins it
// is also the button that has them at normal speed, beside "start": both share its place. Data: "freeSpins", "respins" (which run from now on).
class TurboGameAbTestPopupController : public Component, public play::ITurboGameAbTestPopupController {
 public:
  void OnStart() override {
    if (Button* button = SpeedButton()) button->Clicked.Subscribe(this, &TurboGameAbTestPopupController::OnClickMultBtn);
  }
  void OnEnable() override {
    Object* window = SpeedButton() ? Host()->Parent()->Child("Window") : nullptr;
    start = window ? window->Child("Start") : nullptr;
    if (!start) return;
    startPlace = start->Rect().position;
    float own = Host()->Size().x, starts = start->Size().x, gap = 12;
    Host()->SetPosition(window->Rect().position + startPlace + Vec2{(starts + gap) / 2, 0});
    start->SetPosition(startPlace - Vec2{(own + gap) / 2, 0});
  }
  void OnDisable() override {
    if (start) start->SetPosition(startPlace);
  }
  bool IsUserSelectedSpeed() const override {
    auto* turbo = GetController<TurboGameManager>();
    return turbo && turbo->IsUserSelectedSpeed();
  }
  Button* SpeedButton() const override { return Get<Button>(); }
  void UpdateAbTestActiveState() override {
    if (auto* turbo = GetController<TurboGameManager>())
      turbo->SetFeatureActiveFromAbTest(freeSpins, respins, std::exchange(newTimeScale, {}));
  }

 private:
  void OnClickMultBtn() {
    if (IsUserSelectedSpeed()) newTimeScale = 1;
  }
  bool freeSpins = field("freeSpins", false), respins = field("respins", false);
  std::optional<float> newTimeScale;
  Ref<Object> start;
  Vec2 startPlace;
};

namespace {
const Component::Known<TurboGameAbTestPopupController> known("TurboGameAbTestPopupController");
}

}  // namespace features::turbo
