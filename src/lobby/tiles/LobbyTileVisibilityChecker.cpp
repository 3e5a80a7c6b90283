/*
 * Switches a tile's canvas on while any of the tile is in view and off otherwise, checking at
 * start, when the scroll view changes and when the lobby's panels have been created.
 */
#include "lobby/tiles/LobbyTileVisibilityChecker.h"

#include "core/ControllersManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIExtensions.h"
#include "lobby/grid/LobbyGamePanelController.h"

namespace lobby {
namespace {

const Component::Known<LobbyTileVisibilityChecker> known;

}  // namespace

void LobbyTileVisibilityChecker::OnStart() {
  canvas = Get<Canvas>();
  if (auto* scroll = GetInParents<ScrollView>()) scroll->Changed.Subscribe(this, &LobbyTileVisibilityChecker::Check);
  if (auto* lobby = core::GetController<LobbyGamePanelController>())
    lobby->LobbyPanelsCreated.Subscribe(this, [this] { Check({}); });
  Check({});  // the notice came before this tile could hear it
}

void LobbyTileVisibilityChecker::Check(Vec2) {
  bool visible = IsPartlyVisible(Host());
  // Sets the canvas just when visibility differs, as scrolling calls this often.
  if (canvas && canvas->IsEnabled() != visible) canvas->SetEnabled(visible);
}

}  // namespace lobby
