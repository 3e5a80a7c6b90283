#include "core/ControllersManager.h"
#include "engine/ui/Settling.h"
#include "services/popups/IPopupManager.h"

namespace services {
namespace {

// Settles anew each time a popup has gone: his next taps may still be meant for that.
struct SettlesAfterPopup : Settling {
  void OnFrame() override {
    if (auto* popups = GetController<IPopupManager>(); popups && popups->CurrentPopup()) Restart();
  }
};
const Component::Known<SettlesAfterPopup> known;

}  // namespace
}  // namespace services
