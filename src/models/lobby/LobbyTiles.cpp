#include "models/lobby/LobbyTiles.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"

namespace models {
namespace {

struct LobbyShownHiddenData {
  std::vector<std::string> shownLobbyTiles = field("shownLobbyTiles");  // a list of all, when there is one
  std::vector<std::string> hiddenLobbyTiles = field("hiddenLobbyTiles");
};

struct DataOrganizeTiles {
  std::vector<std::string> LobbyQueue = field("a");           // come first, in this order
  std::vector<std::string> RecommendationGames = field("r");  // stand further back, with a sticker
};

constexpr int unitsBeforeRecommendations = 10;

// Puts the tile of a game at a place, and what stood there in its old one.
bool SwapInto(Tiles& list, size_t place, const std::string& type, bool moveFixed) {
  auto found = std::ranges::find(list, Upper(type), [](const auto& tile) { return tile->Type; });
  if (found == list.end() || (!moveFixed && ((*found)->Fixed || list[place]->Fixed))) return false;
  size_t from = static_cast<size_t>(found - list.begin());
  std::swap(list[from], list[place]);
  list[from]->Order = static_cast<int>(from) + 1;
  list[place]->Order = static_cast<int>(place) + 1;
  return true;
}

bool IsDouble(const Tile& tile) {
  return tile.SizeType == LobbyImagesSizeType::doubleVTile || tile.SizeType == LobbyImagesSizeType::doubleHTile;
}

}  // namespace

Tiles LobbyTiles::SortedByOrder(Tiles list) {
  std::erase(list, nullptr);
  SortBy(list, [](const auto& tile) { return tile->Order; });
  return list;
}

bool LobbyTiles::IsSpecial(std::string skin) { return !skin.empty() && Upper(skin).find("REGULAR") == skin.npos; }

void LobbyTiles::ArrangeByConfig(Tiles& list) {
  HideTilesByConfig(list);
  OrderingTilesByConfig(list);
}

void LobbyTiles::HideTilesByConfig(Tiles& list) {
  auto config = Remote<LobbyShownHiddenData>(RemoteConfigParam::LobbyShownHiddenTiles);
  std::erase_if(list, [&](const auto& tile) {
    return config.shownLobbyTiles.empty() ? Contains(config.hiddenLobbyTiles, tile->Type)
                                          : !Contains(config.shownLobbyTiles, tile->Type);
  });
}

void LobbyTiles::OrderingTilesByConfig(Tiles& list) {
  auto config = Remote<DataOrganizeTiles>(RemoteConfigParam::OrganizationTiles);
  size_t queued = 0, recommended = 0;
  int units = 0;
  for (size_t place = 0; place < list.size(); ++place) {
    units += IsDouble(*list[place]) ? 2 : 1;
    bool recommends = units >= unitsBeforeRecommendations && recommended < config.RecommendationGames.size();
    if (recommends && !config.RecommendationGames[recommended].empty()) {
      // A recommended game without a tile is passed over: it must not hold back those after it.
      if (SwapInto(list, place, config.RecommendationGames[recommended++], true))
        list[place]->Stickers.push_back(Sticker::Create(TypeStickers::YouGame));
    } else if (queued < config.LobbyQueue.size()) {
      const std::string& next = config.LobbyQueue[queued];
      if (next.empty() || SwapInto(list, place, next, false)) ++queued;
    }
  }
}

}  // namespace models
