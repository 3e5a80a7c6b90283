/*
 * Gathers what the answers say about the lobby in `said`: games, tiles, the promotion and some
 * flags. Parse picks the reader by route, and each reader returns whether ModelUpdated is due.
 * Events for single features are raised inside the readers, so they come before ModelUpdated.
 * ArrangeTiles works without a new answer, from the tiles answer that was kept.
 */
#include "models/LobbyModel.h"

#include "api/requests/ServiceRequests.h"
#include "core/games/Game.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Text.h"

namespace models {

void LobbyModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  bool modified = false;
  // A refusal says nothing about the lobby, but whoever waits for the first promotion must learn that there is none.
  if (!args.IsSuccessResponse()) {
    if (args.route != ServiceRequests::promo || said.tilesPromo) return;
    // An empty object stands for "no promotion". It is taken only while none is held, so a later
    // refusal doesn't wipe out an offer.
    modified = TakePromo(Json::Object());
  } else if (args.route == ServiceRequests::lobby) {
    modified = TakeLobby(args.parsedContent);
  } else if (args.route == ServiceRequests::tiles) {
    modified = TakeTiles(args.parsedContent);
  } else if (args.route == ServiceRequests::promo) {
    modified = TakePromo(args.parsedContent);
  }
  if (modified) ModelUpdated.Raise();
}

bool LobbyModel::TakeLobby(const Json& body) {
  said.currentIDLobby = body["currentIDLobby"].Int();
  // Fields that the answer leaves out keep their former values, and their events stay silent.
  if (body.Has("leaderboardsDisplayed")) {
    said.isLeaderboardDisplayed = body["leaderboardsDisplayed"].Bool();
    LeaderboardsDisplayed.Raise(said.isLeaderboardDisplayed);
  }
  if (body.Has("bonusMoneyEnabledAll")) {
    said.isBonusMoneyEnabledAll = body["bonusMoneyEnabledAll"].Bool();
    said.isBonusMoneyEnabledExists = body["bonusMoneyEnabledExists"].Bool();
    BonusMoneyEnabled.Raise(said.isBonusMoneyEnabledAll, said.isBonusMoneyEnabledExists);
  }
  if (body.Has("favouriteGames")) {
    said.favoriteGames = ReadValue<std::vector<std::string>>(body["favouriteGames"]);
    FavouriteGamesReceived.Raise(said.favoriteGames);
  }
  auto games = ReadValue<std::vector<std::shared_ptr<LobbyGameInfo>>>(body["games"]);
  for (auto& game : games) {
    if (!game) continue;
    // A known game is updated in place, so pointers handed out earlier stay valid and see the
    // news. A name that comes twice in one answer also ends up as one entry.
    if (LobbyGameInfo* held = GetGameLobbyGameInfo(game->Name)) held->UpdateLobbyGameInfo(*game);
    else said.lobbyGames.push_back(game);
  }
  return !games.empty();
}

bool LobbyModel::TakeTiles(const Json& body) {
  if (!body.Has("list")) return false;  // it could not be read
  auto answer = ReadRecord<LobbyTiles>(body);
  // Arranged before the test below, as a list can also be empty once the configuration has been
  // applied.
  LobbyTiles::ArrangeByConfig(answer.tiles);
  if (answer.tiles.empty()) return false;  // those before stay
  said.tiles = std::move(answer.tiles);
  // Kept as it came, so that ArrangeTiles can start from the full answer and not from a list that
  // was arranged already.
  said.tilesAnswer = body;
  said.isSpecialSkin = answer.IsSpecialSkin;
  TilesUpdated.Raise();
  return true;
}

bool LobbyModel::ArrangeTiles() {
  auto arranged = ReadRecord<LobbyTiles>(said.tilesAnswer).tiles;
  LobbyTiles::ArrangeByConfig(arranged);
  auto type = [](const auto& tile) { return tile->Type; };
  // Only the types and their order are compared: A, B against B, A counts as a change. An empty
  // result leaves the present tiles in place.
  if (arranged.empty() || std::ranges::equal(arranged, said.tiles, {}, type, type)) return false;
  said.tiles = std::move(arranged);
  TilesUpdated.Raise();
  return true;
}

// The newest offer is kept, also if only its page says something new: he may pay in for it.
bool LobbyModel::TakePromo(const Json& body) {
  auto promo = ReadRecord<LobbyTilesPromo>(body);
  using Page = LobbyTilesPromo::PageConfigData;
  auto isSame = [](const Page& a, const Page& b) {
    return a.Image == b.Image && a.Title == b.Title && a.TextId == b.TextId && a.ButtonTextId == b.ButtonTextId &&
           a.Action == b.Action && a.Target == b.Target;
  };
  const auto& former = said.tilesPromo;
  const bool hasPage = promo.PageConfig.has_value();
  // Two promotions without a page agree, one with and one without don't. Before the first
  // promotion this is false, so that one is taken in any case.
  const bool isSamePage = former && former->PageConfig.has_value() == hasPage &&
                          (!hasPage || isSame(*former->PageConfig, *promo.PageConfig));
  if (isSamePage && former->Shows(promo)) return false;
  said.tilesPromo = std::move(promo);
  return true;
}

LobbyGameInfo* LobbyModel::GetGameLobbyGameInfo(GameName game) const {
  // Looked up in upper case, since the search by name compares exactly.
  return GetGameLobbyGameInfo(Upper(GameOf(game).server));
}

LobbyGameInfo* LobbyModel::GetGameLobbyGameInfo(PageId page) const {
  return GetGameLobbyGameInfo(Upper(PageNameMapping::GetPageName(page)));
}

LobbyGameInfo* LobbyModel::GetGameLobbyGameInfo(const std::string& game) const {
  auto found = std::ranges::find(said.lobbyGames, game, [](const auto& info) { return info->Name; });
  // An empty name finds nothing, even if a held game has an empty name.
  return game.empty() || found == said.lobbyGames.end() ? nullptr : found->get();
}

void LobbyModel::ResetModel() {
  // Lets go of the games too, so a plain pointer from GetGameLobbyGameInfo must not be used after
  // this.
  said = {};
  // Raised once the list is empty, so listeners drop the former player's favourites.
  FavouriteGamesReceived.Raise(said.favoriteGames);
}

void LobbyModel::ResetAllListeners() {
  ModelUpdated.Clear();
  TilesUpdated.Clear();
  LeaderboardsDisplayed.Clear();
  BonusMoneyEnabled.Clear();
  FavouriteGamesReceived.Clear();
}

}  // namespace models
