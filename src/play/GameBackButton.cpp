#include "play/GameBackButton.h"

#include "core/ControllersManager.h"
#include "services/audio/AudioManager.h"
#include "services/popups/IPopupManager.h"

namespace play {
namespace {
const Component::Known<GameBackButton> back;
const Component::Known<ShowGameSelectPopupButton> select;
}  // namespace

void GameBackButton::OnClick() {
  auto* popups = GetController<IPopupManager>();
  Ref<Owner> shown = popups ? dynamic_cast<Owner*>(popups->CurrentPopup()) : nullptr;
  shell::BeforeLeaving({pageId}, WhileAlive(this, [this, popups = Ref<IPopupManager>(popups), shown] {
                         Leave();
                         if (popups && shown) popups->HidePopup(dynamic_cast<IPopup*>(shown.Get()));  // of the game
                       }));
}

void GameBackButton::Leave() { shell::OpenPageAnyway(pageId); }

void ShowGameSelectPopupButton::Leave() {
  PlaySound(mainTheme);
  if (auto* navigator = GetController<IPageNavigator>()) shell::OpenPageAnyway(navigator->CurrentPageId());
}

}  // namespace play
