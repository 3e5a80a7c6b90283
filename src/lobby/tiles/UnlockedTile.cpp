/*
 * Finds the tile of a game from its server id, by way of the page mapping and the grid, and plays
 * a flash over it; without a grid, a known page or an active tile nothing happens.
 */
#include "lobby/tiles/UnlockedTile.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Text.h"
#include "engine/motion/TweenAnimation.h"
#include "lobby/grid/LobbyGamePanelController.h"
#include "lobby/tiles/LobbyGamePanel.h"

namespace lobby {

void ShowUnlocked(const std::string& serverId) {
  auto* grid = GetController<LobbyGamePanelController>();
  PageId page = PageNameMapping::GetPageId(Lower(serverId));
  auto* tile = grid && page != PageId::None ? dynamic_cast<Component*>(grid->GetLobbyPanel(page)) : nullptr;
  if (!tile || !tile->IsActive()) return;
  auto* game = dynamic_cast<LobbyGamePanel*>(tile);
  if (game && game->GetLobbyStatus() == LobbyGameStatus::Locked) return;  // it opened for others
  Object* flash = Template("lobby/UnlockedFlash").Build(tile->Host());
  // Looks at the Ref again when the motion ends; without a motion it is called at once, so that no
  // flash stays.
  auto end = [flash = Ref(flash)] {
    if (flash) flash->Destroy();
  };
  auto* motion = flash ? flash->Get<TweenAnimation>() : nullptr;
  if (motion) motion->Play("open", end);
  else end();
}

}  // namespace lobby
