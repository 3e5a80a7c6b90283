#include "services/popups/ClosePopupButton.h"

#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "services/popups/IPopupManager.h"

namespace services {
namespace {
const Component::Known<ClosePopupButton> known;
}

void ClosePopupButton::OnStart() {
  if (auto* popups = GetController<IPopupManager>()) {
    popups->PopupEndShow.Subscribe(this, &ClosePopupButton::OnPopupShown);
    popups->PopupHide.Subscribe(this, &ClosePopupButton::OnPopupHidden);
  }
  if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &ClosePopupButton::OnClick);
  Host()->SetActive(false);
}

void ClosePopupButton::OnPopupHidden(IPopup*) {
  if (hideAfterClick) Host()->SetActive(false);
}

void ClosePopupButton::OnClick() {
  auto* popups = GetController<IPopupManager>();
  if (popups && popups->CurrentPopup()) popups->HidePopup(popups->CurrentPopup());
}

}  // namespace services
