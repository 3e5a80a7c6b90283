#include "services/popups/WhenPopupShown.h"

#include "core/ControllersManager.h"
#include "services/popups/IPopupManager.h"

namespace services {

void WhenPopupShown(IPopup* popup, std::function<void()> run) {
  auto* manager = GetController<IPopupManager>();
  if (!manager || !dynamic_cast<Owner*>(popup)) return;
  struct Watch : Owner {};
  auto watch = std::make_shared<std::unique_ptr<Watch>>(std::make_unique<Watch>());
  manager->PopupHide.Subscribe(watch->get(), [popup, watch](IPopup* gone) {
    if (gone == popup) watch->reset();  // which also ends both subscriptions
  });
  manager->PopupEndShow.Subscribe(watch->get(), [popup, run = std::move(run), watch](IPopup* shown) {
    if (shown != popup) return;
    const auto told = run;
    watch->reset();
    told();
  });
}

}  // namespace services
