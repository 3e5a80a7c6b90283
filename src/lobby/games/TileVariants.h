#pragma once
#include <string>
#include <vector>

#include "core/RemoteConfig.h"
#include "engine/scene/Component.h"
#include "lobby/games/LobbyGameContainer.h"

namespace lobby {

// Which variant of its pictures each game shows, as the casino says. There is one for the whole run.
class TileVariants : public Component {
 public:
  std::string GetCurrentImageVariant(const std::string& pageName) const;  // by the name of its page; else "Default"
  Event<std::string> ImageVariantChanged;

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnRemoteValues() { ReadVariants(true); }
  void ReadVariants(bool announce);

  Asset<LobbyGameContainer> lobbyGameContainer = field("lobbyGameContainer");
  std::vector<std::pair<std::string, std::string>> imageVariantByGame;
};

}  // namespace lobby
