#include "services/popups/SheetPopup.h"

#include "services/popups/PopupBackgroundController.h"

namespace services {
namespace {

const Component::Known<SheetPopup> known;

}  // namespace

void SheetPopup::Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  if (background) background->Darkened();
  float edge = Host()->Parent()->LocalArea().min.y;
  MoveIn({showPosition.x, edge - Host()->Size().y}, {showPosition.x, edge}, [this] { Arrived.Raise(); });
}

void SheetPopup::Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  Leaving.Raise();
  if (background) background->Undarkened(true);
  MoveOut({showPosition.x, Host()->Parent()->LocalArea().min.y - Host()->Size().y});
}

}  // namespace services
