#include "services/popups/PopupChangeThemeWebGL.h"

#include "core/ControllersManager.h"
#include "services/popups/PopupBackgroundController.h"
#include "services/popups/PopupManager.h"

namespace services {
namespace {
const Component::Known<PopupChangeThemeWebGL> known;
constexpr int aboveAllPopups = 1001;
}  // namespace

void PopupChangeThemeWebGL::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  if (!canvas) return;
  canvas->SetOverridesOrder(true);
  canvas->SetOrder(aboveAllPopups);
}

void PopupChangeThemeWebGL::Hide(Vec2, Vec2 hidePosition, PopupBackgroundController* background) {
  auto* popups = GetController<PopupManager>();
  bool isWanted = popups && popups->IsAnyWanted();  // by others
  if (background) {
    if (isWanted) background->Darkened();
    else background->Undarkened(false);
  }
  MoveOut(hidePosition);
}

void PopupChangeThemeWebGL::SwitchOffCanvas(bool value) {
  if (canvas) canvas->SetEnabled(value);
}

}  // namespace services
