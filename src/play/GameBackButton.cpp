#include "play/GameBackButton.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "play/BetGameProxy.h"
#include "play/GamesManager.h"
#include "play/interfaces/ITurboGameManager.h"
#include "services/audio/AudioManager.h"
#include "services/popups/IPopupManager.h"

namespace play {
namespace {
const Component::Known<GameBackButton> back;
const Component::Known<ShowGameSelectPopupButton> select;
}  // namespace

void GameBackButton::OnClick() {
  auto* games = GetController<GamesManager>();
  if (games && games->IsUnfinished()) return ShowExitPopup();
  auto* popups = GetController<IPopupManager>();
  Ref<IPopup> shown = popups ? popups->CurrentPopup() : nullptr;
  Leave();
  if (shown) popups->HidePopup(shown);  // not what the lobby has to say
}

void GameBackButton::ShowExitPopup() {
  auto* turbo = FindController<ITurboGameManager>();
  auto* popups = GetController<IPopupManager>();
  if (!popups || (turbo && turbo->IsReplay())) return Leave();
  IPopup* popup = popups->ShowExitFromGamePopup(WhileAlive(this, [this] { Leave(); }));
  auto* games = GetController<GamesManager>();
  BetGame* game = games ? games->CurrentGame() : nullptr;
  if (int waiting = game ? BetGameProxy::FreeSpinsWaiting(game->Name()) : 0)
    popup->UpdateMainText(Format(Term("BackButtonFreeSpins"), waiting));
}

void GameBackButton::Leave() { shell::OpenPage(pageId); }

void ShowGameSelectPopupButton::Leave() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator) return;
  PlaySound(mainTheme);
  navigator->ActivatePage(navigator->CurrentPageId());
}

}  // namespace play
