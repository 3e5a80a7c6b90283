/*
 * Keeps one picture variant per game page, read from the remote config. The first instance
 * survives scene loads and holds the list; later ones only register it again.
 */
#include "lobby/games/TileVariants.h"

#include "core/ControllersManager.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Change.h"
#include "engine/base/Text.h"

namespace lobby {
namespace {
const Component::Known<TileVariants> known;
Ref<TileVariants> instance;
}  // namespace

void TileVariants::OnCreate() {
  if (!instance) {
    instance = this;
    Host()->SurviveSceneLoads();
    if (lobbyGameContainer)
      for (const auto& game : lobbyGameContainer->GetGames())
        imageVariantByGame.emplace_back(NameOf(game->PageId), "Default");
  }
  // Registers the surviving instance, not necessarily this one, which may be a later copy.
  ControllersManager::Instance().AddController(instance);
}

void TileVariants::OnStart() {
  auto* remote = GetController<RemoteConfig>();
  // A later copy must not subscribe, or it would read values into its own empty list.
  if (!remote || instance.Get() != this) return;
  remote->RemoteValuesReceived.Subscribe(this, &TileVariants::OnRemoteValues);
  // The values may have come before the subscription; they are then taken without an event.
  if (remote->IsRemoteValuesReceivedOrError()) ReadVariants(false);
}

void TileVariants::ReadVariants(bool announce) {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return;
  for (auto& [page, variant] : imageVariantByGame) {
    std::string sent = remote->GetStringValue(RemoteConfigParam::IconVariantPrefix, page);
    // A blank value keeps the variant. Change stands before announce so that the silent reading
    // stores the value too.
    if (!Trim(sent).empty() && Change(variant, sent) && announce) ImageVariantChanged.Raise(page);
  }
}

std::string TileVariants::GetCurrentImageVariant(const std::string& pageName) const {
  auto found = std::ranges::find(imageVariantByGame, pageName, &std::pair<std::string, std::string>::first);
  return found == imageVariantByGame.end() ? "Default" : found->second;
}

}  // namespace lobby
