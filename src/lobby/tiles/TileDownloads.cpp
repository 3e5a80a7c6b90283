/*
 * Loads tile pictures and shares each load's state through a TileImage. When the lobby's tiles
 * update, Preload waits until remote values have arrived or failed, then files its loads in
 * handles by name; GetLoader answers from there, or starts a load that it doesn't file.
 */
#include "lobby/tiles/TileDownloads.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "engine/files/Content.h"
#include "engine/scene/World.h"
#include "lobby/games/TileVariants.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"

namespace lobby {
namespace {

const Component::Known<TileDownloads> known;

TileImagePtr Load(const std::string& file, const std::string& failure) {
  auto image = std::make_shared<TileImage>();
  // Pictures are looked up without the extension but downloaded with it:
  // "games/brellow/tile_single.png" is found as "games/brellow/tile_single".
  std::string name = file.substr(0, file.rfind('.'));
  bool canCome = !Content::Shared().Server().empty();  // else a new game has none yet: its tile shows its name
  auto end = [image, name, failure, canCome] {
    bool exists = Picture::Exists(name);
    if (exists) image->sprite = Picture::Find(name);
    else if (canCome) MQLogger::LogError(failure);
    else MQLogger::LogWarning(failure);
    image->status = exists ? TileImage::Status::Succeeded : TileImage::Status::Failed;
    image->Completed.Raise();
  };
  // Even a picture already at hand ends later, so that the caller can subscribe to Completed
  // before it is raised.
  if (!canCome || Picture::Exists(name)) World::Current().Later(end);
  else Content::Shared().Get("pictures/" + file, [end](const Fetch&) { end(); });
  return image;
}

}  // namespace

void TileDownloads::OnCreate() { GetModel<LobbyModel>()->TilesUpdated.Subscribe(this, &TileDownloads::OnTilesUpdated); }

Routine TileDownloads::Preload() {
  auto* remote = GetController<RemoteConfig>();
  while (remote && !remote->IsRemoteValuesReceivedOrError()) co_await EndOfFrame();
  if (!lobbyGameContainer) co_return;
  for (const auto& tile : GetModel<LobbyModel>()->Tiles())
    if (auto game = lobbyGameContainer->FindByTile(tile->Type)) LoadImage(*game, tile->SizeType);
}

void TileDownloads::LoadImage(const LobbyGame& game, LobbyImagesSizeType size) {
  auto* variants = GetController<TileVariants>();
  std::string variant = variants ? variants->GetCurrentImageVariant(NameOf(game.PageId)) : "Default";
  // A further update replaces the entry of the same name; whoever holds the earlier TileImage
  // keeps it alive.
  for (const std::string& name : game.PictureNames(size, variant))
    handles[name] = Load(name, "Failed to load tile sprite: " + name);
}

TileImagePtr TileDownloads::GetLoader(const std::string& spriteName) {
  auto found = handles.find(spriteName);
  return found != handles.end() ? found->second : Load(spriteName, "Failed to load sprite: " + spriteName);
}

}  // namespace lobby
