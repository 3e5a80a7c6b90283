#pragma once
#include <map>
#include <memory>
#include <string>

#include "core/Manager.h"
#include "engine/draw/Picture.h"
#include "lobby/games/LobbyGameContainer.h"

namespace lobby {

// One picture on its way.
struct TileImage : Owner {
  enum class Status { Running, Succeeded, Failed } status = Status::Running;
  PicturePtr sprite;
  Event<> Completed;  // on a later frame
};
using TileImagePtr = std::shared_ptr<TileImage>;

// Fetches the pictures of all tiles as soon as the casino has named them, before they are drawn. Pictures that don't
// come with the client are downloaded.
class TileDownloads : public Manager {
 public:
  void LoadImage(const LobbyGame& game, LobbyImagesSizeType size);
  TileImagePtr GetLoader(const std::string& spriteName);  // "games/brellow/tile_single.png"

  void OnCreate() override;

 private:
  void OnTilesUpdated() { Preload(); }
  Routine Preload();

  Asset<LobbyGameContainer> lobbyGameContainer = field("lobbyGameContainer");
  std::map<std::string, TileImagePtr> handles;
};

}  // namespace lobby
