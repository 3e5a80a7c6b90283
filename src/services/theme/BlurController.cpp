#include "services/theme/BlurController.h"

#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"

namespace services {

bool BlurController::IsBlurAvailable() const {
  const CountryData& market = CountryContainer::Current();
  return market.isBlurAvailable && !market.HasDeviceRestrictions();
}

namespace {

// Switches the picture on its object, which blurs what lies below.
class BlurManager : public Component {
 public:
  void OnStart() override {
    auto* blur = GetController<BlurController>();
    if (blur) blur->UpdateBlur.Subscribe(this, &BlurManager::ChangeBlurEnabled);
    ChangeBlurEnabled(true);
  }
  // What moved behind a popup and rests now is softened once more.
  void OnFrame() override {
    if (Time().real < due) return;
    due = Time().real + 0.6;
    if (auto* image = Get<Image>(); image && image->GetAlpha() > 0) Host()->Redraw();
  }

 private:
  void ChangeBlurEnabled(bool on) {
    auto* blur = GetController<BlurController>();
    if (auto* image = Get<Image>()) image->SetEnabled(on && blur && blur->IsBlurAvailable());
  }
  double due = 0;
};

const Component::Known<BlurController> known;
const Component::Known<BlurManager> manager;

}  // namespace
}  // namespace services
