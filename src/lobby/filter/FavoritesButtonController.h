#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRectFaster.h"
#include "engine/ui/Text.h"

namespace lobby {

class FavoriteLobbyController;
class FavoriteItemsController;

// What a button of the filter panel does.
NAMED_ENUM(ButtonType, Back = 0, Favorite = 1, OpenAllTiles = 2, Search = 3, Highlighted = 4, FreeSpins = 5,
           ReSpins = 6, BonusesPurchase = 7, BonusesAndActivites = 8, Multiplier = 9, NewGames = 10, CasualGames = 11,
           TopVolatility = 12, FolderButton = 13, FolderDefaultButton = 14)

// One button. "plate": what shows that it is chosen; "icons": its picture by type; "count": how many games it shows.
class FavoriteButton : public Component {
 public:
  void OnStart() override;
  void SetChosen(bool on);
  ButtonType type = field("type", ButtonType::Back);
  Ref<Text> count = field("count");

 private:
  void OnClick();
  Ref<Image> plate = field("plate");
  std::string onPicture = field("onPicture"), offPicture = field("offPicture");
  Ref<Image> icon = field("icon");
  std::map<std::string, std::string> icons = field("icons");
};

// Chooses what the lobby shows: everything, the favourites, or a group of games that the casino names
// ("favorite_tiles_group"). The panel makes room while the player goes through the games, and the games make room for
// it while it is extended: the folder button opens the groups beside it. On an upright phone it stays, and the groups
// lie over the games until one is chosen. "lobby": the filter lobby; "groupButton": a template; "behindGroups": closes
// them; "panel": a group; "scrolls": both lists of games.
class FavoritesButtonController : public Manager {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

  void ChangeLobby(ButtonType type);
  ButtonType GetFilterType() const { return filterType; }  // what the player sees now
  bool IsOpen() const { return groupsOpen || filterType != ButtonType::Back; }

 private:
  void OnDemoUpdated(bool) { ShowButtons(); }
  void OnFilterClosed();
  void OnFavorites();
  void OnRemoteValues();
  void ShowButtons();
  void MakeGroupButtons();
  FavoriteButton* MakeGroupButton(ButtonType type, int games);
  void MakeRoom();
  void OpenGroups(bool on);
  void MoveGames(float part);
  void OnRotated();
  std::vector<PageId> Favorites() const;
  std::vector<PageId> Group(ButtonType type) const;

  Ref<FavoriteLobbyController> filterLobby = field("lobby");
  Ref<CanvasGroup> panel = field("panel"), groups = field("groups");
  Ref<Object> groupList = field("groupList");
  Ref<Button> behindGroups = field("behindGroups");
  Template groupButton = field("groupButton");
  std::vector<Ref<ScrollRectFaster>> scrolls = field("scrolls");
  float hideAfter = 729;    // canvas units of scrolling
  bool followsWay = false;  // any way back shows the buttons, not only that to the start
  Ref<FavoriteItemsController> favorites;
  ButtonType filterType = ButtonType::Back;
  float furthest = 0;  // place of the list, from which its way back counts
  bool isHidden = false, groupsOpen = false;
  bool knowsGroups = false;  // else the lobby is still being built, and all buttons keep their places
  bool hasPicks = false;     // the group "Highlighted", which has a button of its own
  float extended = 0;        // 0 to 1
  Tween fade, groupFade, moving;
};

// The player is looking for a game by himself: in the search, in the groups, or among the games of a filter.
bool IsLookingForGame();

}  // namespace lobby
