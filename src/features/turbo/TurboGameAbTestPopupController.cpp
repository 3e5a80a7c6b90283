#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "features/turbo/TurboGameManager.h"
#include "play/interfaces/SlotPopupInterfaces.h"

namespace features::turbo {

// On a popup that opens or closes a feature of the slot: tells it once the popup has gone. On one that opens free spins
// it is also the button that has them at normal speed, beside "start". "respins": which run from now on.
class TurboGameAbTestPopupController : public Component, public play::ITurboGameAbTestPopupController {
 public:
  void OnStart() override {
    if (Button* button = SpeedButton())
      button->Clicked.Subscribe(this, &TurboGameAbTestPopupController::OnClickMultBtn);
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
};

namespace {
const Component::Known<TurboGameAbTestPopupController> known;
}

}  // namespace features::turbo
