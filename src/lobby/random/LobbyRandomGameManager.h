#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "lobby/games/LobbyGameContainer.h"

namespace lobby {

// What the casino says of the random game.
struct LobbyRandomGameConfig {
  bool Enabled = false;
  int EnableRandomAfter = 0;  // seconds until the reminder
  std::vector<PageId> Games;
};

class LobbyRandomGamePanel;

// Lets the casino choose a game. While it does, the lobby takes no touches; that ends with the answer, however it ends.
// "blocker": an object that catches them.
class LobbyRandomGameManager : public Manager {
 public:
  void OnCreate() override;

  void GetConfig();  // asked for once
  const std::optional<LobbyRandomGameConfig>& Config() const { return config; }
  bool IsDisplayed() const { return !config || config->Enabled; }  // the casino chooses, whatever is known here

  void SelectRandomGame();
  void SetRandomGameSelectionInProgress(bool on);
  bool IsRandomGameSelectionInProgress() const { return isInProgress; }
  std::string PictureOf(PageId page) const;
  std::string RandomPicture() const;  // of a game that may be chosen

  Ref<LobbyRandomGamePanel> panel;  // the tile
  Event<> ConfigChanged;
  Event<PageId> GameLoaded;
  Event<> GameNotLoaded;

 private:
  void OnConfig(const Json& answer);
  void OnGame(PageId page);
  Asset<LobbyGameContainer> lobbyGameContainer = field("lobbyGameContainer");
  Ref<Object> blocker = field("blocker");
  float limit = field("limit", 30.0f);
  std::optional<LobbyRandomGameConfig> config;
  bool isInProgress = false, isAsked = false;
  uint64_t request = 0;
  Tween waiting;
};

}  // namespace lobby
