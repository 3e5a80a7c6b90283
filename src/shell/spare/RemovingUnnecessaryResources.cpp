/*
 * Listens for page changes and destroys its own object unless the new page belongs to the game
 * named in gameName. Without a navigator at the start nothing is subscribed, and the object stays.
 */
#include "shell/spare/RemovingUnnecessaryResources.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"

namespace shell {
namespace {

const Component::Known<RemovingUnnecessaryResources> known;

}  // namespace

void RemovingUnnecessaryResources::OnStart() {
  if (auto* pages = GetController<IPageNavigator>())
    pages->PageChanged.Subscribe(this, &RemovingUnnecessaryResources::OnPageChanged);
}

void RemovingUnnecessaryResources::OnPageChanged(IPage* page) {
  // A null page counts as PageId::None.
  const Game& game = GameOf(page ? page->PageIdentifier() : PageId::None);
  if (!game || game.server != gameName) Host()->Destroy();
}

}  // namespace shell
