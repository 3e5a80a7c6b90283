#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/games/Game.h"
#include "lobby/games/LobbyGame.h"

namespace lobby {

// What can have a tile: every game, with the usual one and the pictures in pictures/games/ID, and what
// assets/lobby/LobbyGameContainer.json and the features bring besides.
class LobbyGameContainer {
 public:
  using Game = std::shared_ptr<LobbyGame>;
  LobbyGameContainer();

  std::string LockedSprite = field("LockedSprite"), RecoverySprite = field("RecoverySprite");

  const std::vector<Game>& GetGames() const;  // those with a template for their tile
  void ReplaceGame(const Game& game);         // in place of all of its page
  Game Find(PageId page) const;
  Game FindByTile(const std::string& tileType) const;  // of a tile of the lobby; nothing for features and unknown games

 private:
  std::vector<Game> cachedGames;
  mutable std::vector<Game> validateGames;
  mutable bool isValidate = false;
};

struct LobbyImagesUtils {
  // The title of a game's picture on single tiles, or of its last one; empty without any.
  static std::string GetSpriteName(PageId page, const LobbyGameContainer* container);
};

// What to show for a game and the game whose look it wears.
struct LobbyGamePreset {
  core::PageId PageId = field("PageId");
  core::PageId ReskinPageId = field("ReskinPageId");
  bool IsReskinReplacingMainGame = field("IsReskinReplacingMainGame");
  Asset<LobbyGame> Game = field("Game");
};

class LobbyGamesByPageId {
 public:
  Asset<LobbyGame> GetLobbyGameByPageId(PageId page, PageId secondaryPage, bool isReskinReplacedMainGame) const;

 private:
  std::vector<LobbyGamePreset> lobbyGames = field("lobbyGames");
};

}  // namespace lobby
