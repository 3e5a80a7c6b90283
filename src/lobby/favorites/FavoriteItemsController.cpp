#include "lobby/favorites/FavoriteItemsController.h"

#include "api/INetworkTransportSystem.h"
#include "api/requests/ServiceRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/MQLogger.h"
#include "core/names/HttpStatusCode.h"
#include "engine/base/Lists.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"

namespace lobby {
namespace {
const Component::Known<FavoriteItemsController> known("FavoriteItemsController");
}

void FavoriteItemsController::OnCreate() {
  ControllersManager::Instance().AddController(this);
  auto* model = GetModel<LobbyModel>();
  SetCachedFavoritePool(model->FavoriteGames());
  model->FavouriteGamesReceived.Subscribe(this, &FavoriteItemsController::SetCachedFavoritePool);
}

void FavoriteItemsController::SetCachedFavoritePool(const std::vector<std::string>& names) {
  cachedFavoritePool.clear();
  for (const std::string& name : names) {
    if (auto page = ParseEnum<PageId>(name))
      AddUnique(cachedFavoritePool, *page);
    else
      MQLogger::LogError("No such PageId for favorite tiles " + name);
  }
  knownToServer = cachedFavoritePool;
  Changed.Raise();
}

bool FavoriteItemsController::IsFavoriteTile(PageId page) const {
  if (page == PageId::None) MQLogger::LogError("Wrong id");
  return page != PageId::None && Contains(cachedFavoritePool, page);
}

void FavoriteItemsController::AddItem(PageId page) {
  if (Contains(cachedFavoritePool, page)) return MQLogger::LogError("Already has object in cachedFavoritePool");
  cachedFavoritePool.push_back(page);
  Changed.Raise();
  SendFavouriteStateChange(page);
}

void FavoriteItemsController::RemoveItem(PageId page) {
  if (!std::erase(cachedFavoritePool, page)) return MQLogger::LogError("No such object in cachedFavoritePool");
  Changed.Raise();
  SendFavouriteStateChange(page);
}

void FavoriteItemsController::SendFavouriteStateChange(PageId page) {
  auto* transport = GetController<INetworkTransportSystem>();
  bool differs = Contains(cachedFavoritePool, page) != Contains(knownToServer, page);
  if (!transport || !differs || Contains(underway, page)) return;
  underway.push_back(page);
  auto answered = [this, page](const ReqEvtArgs& answer) {
    std::erase(underway, page);
    if (answer.statusCode == 404)
      return MQLogger::LogWarning(
          "Favourite endpoint not available (404). Feature may not be deployed on backend yet. Game: " + NameOf(page));
    if (!answer.IsSuccessResponse())
      return MQLogger::LogError("Failed to update favourite state for " + NameOf(page) +
                                ". Status: " + NameOf(static_cast<HttpStatusCode>(answer.statusCode)));
    if (!std::erase(knownToServer, page)) knownToServer.push_back(page);
    Analytic::Send(
        {"add_to_favourite_game", {{"game", page}, {"like", Contains(cachedFavoritePool, page) ? "True" : "False"}}});
    SendFavouriteStateChange(page);  // the player may have changed his mind meanwhile
  };
  transport->SendRequest(ServiceRequests::FavouriteStateChange(page, CurrentToken(), WhileAlive(this, answered)));
}

}  // namespace lobby
