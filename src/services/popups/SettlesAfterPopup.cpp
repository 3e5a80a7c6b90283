#include "core/ControllersManager.h"
#include "engine/ui/Settling.h"
#include "services/popups/IPopupManager.h"
#include "services/popups/PopupBase.h"

namespace services {
namespace {

// Settles anew each time a popup has gone: his next taps may still be meant for that.
struct SettlesAfterPopup : Settling {
  void OnStart() override {
    if (auto* popups = GetController<IPopupManager>()) popups->PopupHide.Subscribe(this, &SettlesAfterPopup::OnGone);
  }
  void OnGone(IPopup* popup) {
    if (auto* one = dynamic_cast<PopupBase*>(popup); one && one->WasSeen()) Restart();
  }
};
const Component::Known<SettlesAfterPopup> known;

}  // namespace
}  // namespace services
