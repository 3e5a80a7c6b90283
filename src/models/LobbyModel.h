#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "models/IParsable.h"
#include "models/lobby/LobbyGameInfo.h"
#include "models/lobby/LobbyTiles.h"
#include "models/lobby/LobbyTilesPromo.h"

namespace models {

// What the lobby shows: its tiles, the promotion above them and the state of each game.
class LobbyModel : public Owner, public IParsable {
 public:
  const models::Tiles& Tiles() const { return said.tiles; }
  // Anew by the configuration, which may come after them. True when others show, or in another order.
  bool ArrangeTiles();
  const std::optional<LobbyTilesPromo>& TilesPromo() const { return said.tilesPromo; }  // absent until the first answer
  const std::vector<std::string>& FavoriteGames() const { return said.favoriteGames; }
  long long CurrentIDLobby() const { return said.currentIDLobby; }  // the version that later differences refer to
  bool IsLeaderboardDisplayed() const { return said.isLeaderboardDisplayed; }
  bool IsBonusMoneyEnabledAll() const { return said.isBonusMoneyEnabledAll; }
  bool IsBonusMoneyEnabledExists() const { return said.isBonusMoneyEnabledExists; }
  bool IsSpecialSkin() const { return said.isSpecialSkin; }

  bool HasGames() const { return !said.lobbyGames.empty(); }           // false: the casino hasn't told of them yet
  LobbyGameInfo* GetGameLobbyGameInfo(GameName game) const;            // nothing when the lobby lacks it
  LobbyGameInfo* GetGameLobbyGameInfo(PageId page) const;              // a wheel is found by its page alone
  LobbyGameInfo* GetGameLobbyGameInfo(const std::string& game) const;  // exactly that name
  void RegisterLobbyGame(std::shared_ptr<LobbyGameInfo> game) { said.lobbyGames.push_back(std::move(game)); }

  Event<> TilesUpdated;
  // What the lobby says about other features; each hears it even when nothing changed.
  Event<bool> LeaderboardsDisplayed;
  Event<bool, bool> BonusMoneyEnabled;  // in all games, in some
  Event<const std::vector<std::string>&> FavouriteGamesReceived;

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void UpdateModel() override { ModelUpdated.Raise(); }
  void ResetModel() override;
  void ResetAllListeners() override;

 private:
  bool TakeLobby(const Json& body);
  bool TakeTiles(const Json& body);
  bool TakePromo(const Json& body);

  struct Said {  // for this player
    std::vector<std::shared_ptr<LobbyGameInfo>> lobbyGames;
    models::Tiles tiles;
    Json tilesAnswer;
    std::optional<LobbyTilesPromo> tilesPromo;
    std::vector<std::string> favoriteGames;
    long long currentIDLobby = 0;
    bool isLeaderboardDisplayed = false, isBonusMoneyEnabledAll = false, isBonusMoneyEnabledExists = false;
    bool isSpecialSkin = false;
  } said;
};

}  // namespace models
