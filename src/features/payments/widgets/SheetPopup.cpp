#include "features/payments/widgets/SheetPopup.h"

#include "core/ControllersManager.h"
#include "services/popups/IPopupManager.h"
#include "services/popups/PopupBackgroundController.h"

namespace features::payments {
namespace {

const Component::Known<SheetPopup> known("SheetPopup");

}  // namespace

void SheetPopup::Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  if (background) background->Darkened();
  float edge = Host()->Parent()->LocalArea().min.y;
  MoveIn({showPosition.x, edge - Host()->Size().y}, {showPosition.x, edge}, [this] { OnShow.Raise(); });
  if (auto* popups = GetController<IPopupManager>())
    popups->BackgroundClicked.Subscribe(this, &SheetPopup::OnBackground);
}

void SheetPopup::Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  OnHide.Raise();
  if (auto* popups = GetController<IPopupManager>())
    popups->BackgroundClicked.Unsubscribe(this, &SheetPopup::OnBackground);
  if (background) background->Undarkened(true);
  MoveOut({showPosition.x, Host()->Parent()->LocalArea().min.y - Host()->Size().y});
}

}  // namespace features::payments
