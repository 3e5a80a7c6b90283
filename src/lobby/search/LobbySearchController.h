#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "lobby/favorites/FavoriteItem.h"
#include "lobby/tiles/TilePicture.h"
#include "shell/lists/RecycledList.h"

namespace lobby {

class FavoriteLobbyController;
struct LobbyGame;

// A game in the list of the search: a tap opens it, a finger that rests makes it a favourite.
class LobbyFavoritesSearchItem : public Component {
 public:
  void OnStart() override;
  void Show(PageId page, PageId pageParam, const std::string& title, const std::string& picture);

 private:
  void LoadGame();
  Ref<TilePicture> image = field("image");
  Ref<Text> text = field("text");
  Ref<FavoriteItem> favoriteItem = field("favoriteItem");
  PageId pageId{}, pageIdParam{};
};

// Finds games by their names in every language of the market, and by what players call them. Games that were opened
// from here stand first the next time. Data: "lobby", "list", "inputField", "clear" (empties it), "canvas", "motion"
// (the tweens "open"), "peopleNames".
class LobbySearchController : public Manager {
 public:
  void OnCreate() override;
  void OnStart() override;

  void OpenPanel();
  void ClosePanel();
  void ResetTextfield();
  bool IsOpen() const { return isOpen; }
  void Opened(PageId page);  // from the list
  std::vector<PageId> Found() const;

 private:
  struct Game {
    PageId page{}, opens{};
    std::string title, picture;
    std::vector<std::string> names;  // in small letters
  };
  void Collect();
  void OnLobbyCreated();
  void Forget();
  std::vector<std::string> GetNamesForSearch(PageId page) const;
  bool IsLocked(const LobbyGame& game, PageId page) const;
  void OnValueChange(std::string text);
  void SendWord();

  Ref<FavoriteLobbyController> lobby = field("lobby");
  Ref<shell::RecycledList> list = field("list");
  Ref<InputField> inputField = field("inputField");
  Ref<Object> clear = field("clear");
  Ref<Canvas> canvas = field("canvas");
  Ref<TweenAnimation> motion = field("motion");
  std::map<std::string, std::vector<std::string>> peopleNames;
  std::vector<Game> games;
  std::vector<const Game*> found;
  std::vector<PageId> recent;  // the last one first
  std::string lastSearchWord;
  bool isOpen = false;
  Tween analytic;
};

}  // namespace lobby
