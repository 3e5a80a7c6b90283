#include <cstdlib>

#include "core/ControllersManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Preview.h"
#include "lobby/favorites/FavoriteItemsController.h"
#include "lobby/favorites/LikeDislikeAnimHandler.h"
#include "lobby/filter/FavoritesButtonController.h"
#include "lobby/grid/LobbyScrollController.h"
#include "lobby/random/LobbyRandomGamePanel.h"
#include "lobby/search/LobbySearchController.h"
#include "lobby/tiles/UnlockedTile.h"
#include "shell/ShellPreviews.h"

// The lobby in the states a finger brings it into, for ./look: "lobby/search", "lobby/search/лев", "lobby/groups",
// "lobby/favourites", "lobby/group/FreeSpins", "lobby/held", "lobby/unlocked", "lobby/page/2", "lobby/random".
namespace lobby {
namespace {

void Show(const std::string& state) {
  auto* filter = GetController<FavoritesButtonController>();
  auto* search = GetController<LobbySearchController>();
  auto after = [&](std::string_view start) { return state.substr(std::min(state.size(), start.size())); };
  if (state.starts_with("search")) {
    search->OpenPanel();
    if (auto* field = search->GetBelow<InputField>()) field->SetText(after("search/"));
  }
  if (state == "groups") filter->ChangeLobby(ButtonType::FolderButton);
  if (state == "favourites") filter->ChangeLobby(ButtonType::Favorite);
  if (state.starts_with("group/"))
    filter->ChangeLobby(ParseEnum<ButtonType>(after("group/")).value_or(ButtonType::NewGames));
  if (state == "unlocked") ShowUnlocked("brellow");
  if (state.starts_with("page/")) NeedController<LobbyScrollController>()->GoToPage(std::atoi(after("page/").c_str()));
  PointerEvent finger;
  if (auto* hold = World::Current().Find<LikeDislikeAnimHandler>(); hold && state == "held")
    hold->OnPointerHold(finger);
  if (auto* manager = GetController<LobbyRandomGameManager>(); manager && manager->panel && state == "random")
    manager->panel->OnSpinClick();
}

const Preview::Known lobby("lobby", [](const std::string& name) {
  if (!name.starts_with("lobby/")) return false;
  std::string state = name.substr(6);
  if (state.empty() || state[0] < 'a') return false;  // a template, such as "lobby/RandomGameTile"
  return shell::InMainScene([state] { CallLater(&World::Current(), 1, [state] { Show(state); }); });
});

}  // namespace
}  // namespace lobby
