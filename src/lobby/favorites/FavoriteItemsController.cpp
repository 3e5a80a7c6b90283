#include "lobby/favorites/FavoriteItemsController.h"

#include "api/Asking.h"
#include "api/INetworkTransportSystem.h"
#include "api/requests/ServiceRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/HttpStatusCode.h"
#include "core/names/PageId.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"

namespace lobby {
namespace {
const Component::Known<FavoriteItemsController> known;
constexpr double longestAnswer = 30;  // seconds on its way

void Put(std::vector<PageId>& pool, PageId page, bool in) {
  if (in) AddUnique(pool, page);
  else std::erase(pool, page);
}
}  // namespace

bool FavoriteItemsController::IsOffered() { return !IsDemo() && !ServiceRequests::favourite.Here().empty(); }

void FavoriteItemsController::OnCreate() {
  auto* model = GetModel<LobbyModel>();
  SetCachedFavoritePool(model->FavoriteGames());
  model->FavouriteGamesReceived.Subscribe(this, &FavoriteItemsController::SetCachedFavoritePool);
  IPlayer::Changed.Subscribe(this, &FavoriteItemsController::Forget);
}

void FavoriteItemsController::Forget() {
  confirmed.clear();
  unsure.clear();
  underway.clear();
  pause = 0;
  cachedFavoritePool.clear();
  SetCachedFavoritePool({});
}

void FavoriteItemsController::SetCachedFavoritePool(const std::vector<std::string>& names) {
  nextTry.Kill();
  auto before = std::exchange(knownToServer, {});
  for (const std::string& name : names) {
    if (auto page = ParseEnum<PageId>(name)) AddUnique(knownToServer, *page);
    else MQLogger::LogError("No such PageId for favorite tiles " + name);
  }
  std::erase_if(confirmed, [](const auto& one) { return Time().real - one.second.at > longestAnswer; });
  for (const auto& [page, state] : confirmed) Put(knownToServer, page, state.isFavourite);
  // What the player chose and the casino hasn't confirmed stays as he wants it.
  auto wished = std::exchange(cachedFavoritePool, knownToServer);
  auto asked = std::exchange(unsure, {});
  for (const auto* pages : {&asked, &underway})
    for (PageId page : *pages) Put(cachedFavoritePool, page, Contains(wished, page));
  bool isAsWished = std::ranges::all_of(
      asked, [&](PageId page) { return Contains(cachedFavoritePool, page) == Contains(knownToServer, page); });
  if (!asked.empty() && isAsWished) pause = 0;
  Changed.Raise();
  for (PageId page : asked) {
    if (bool isFavourite = Contains(knownToServer, page); isFavourite != Contains(before, page))
      Report(page, isFavourite);
    SendFavouriteStateChange(page);
  }
}

void FavoriteItemsController::Report(PageId page, bool isFavourite) {
  Analytic::Send({"add_to_favourite_game", {{{"game", page}, {"like", isFavourite ? "True" : "False"}}}});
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
  bool differs = Contains(cachedFavoritePool, page) != Contains(knownToServer, page);
  if (!GetController<INetworkTransportSystem>() || !differs || Contains(underway, page) || Contains(unsure, page))
    return;
  underway.push_back(page);
  auto answered = [this, page, player = CurrentPlayer()](const ReqEvtArgs& answer) {
    if (player == CurrentPlayer()) OnAnswered(page, answer);  // not for another player's favourites
  };
  Ask(ServiceRequests::FavouriteStateChange(page), WhileAlive(this, answered));
}

// The model tells the list, and what differs there is sent once more. A casino in trouble isn't asked in a circle: each
// time waits longer, until it has decided something.
void FavoriteItemsController::AskForList() {
  if (nextTry.IsPlaying()) return;
  auto ask = [this] {
    if (unsure.empty()) return;
    Ask(Quietly(Make(GET, ServiceRequests::lobby)), WhileAlive(this, [this](const ReqEvtArgs& answer) {
          if (!answer.IsSuccessResponse()) AskForList();
        }));
  };
  const float wait = std::exchange(pause, std::clamp(2 * pause, firstPause, longestPause));
  if (wait > 0) nextTry = CallLater(this, wait, ask, TweenClock::Real);
  else ask();
}

void FavoriteItemsController::OnAnswered(PageId page, const ReqEvtArgs& answer) {
  std::erase(underway, page);
  if (!answer.IsDecided()) {
    unsure.push_back(page);
    return AskForList();
  }
  pause = 0;
  if (!answer.IsSuccessResponse()) {  // nothing has changed at the casino
    Put(cachedFavoritePool, page, Contains(knownToServer, page));
    Changed.Raise();
  }
  if (answer.statusCode == 404)
    return MQLogger::LogWarning(
        "Favourite endpoint not available (404). Feature may not be deployed on backend yet. Game: " + NameOf(page));
  if (!answer.IsSuccessResponse())
    return MQLogger::LogError("Failed to update favourite state for " + NameOf(page) +
                              ". Status: " + NameOf(static_cast<HttpStatusCode>(answer.statusCode)));
  bool isFavourite = !Contains(knownToServer, page);
  Put(knownToServer, page, isFavourite);
  confirmed[page] = {isFavourite, Time().real};
  Report(page, isFavourite);
  SendFavouriteStateChange(page);  // the player may have changed his mind meanwhile
}

}  // namespace lobby
