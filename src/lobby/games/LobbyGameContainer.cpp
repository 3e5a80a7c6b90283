#include "lobby/games/LobbyGameContainer.h"

#include "api/GameModule.h"
#include "core/Features.h"
#include "core/GameNameMapping.h"
#include "core/PageNameMapping.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RequestKey.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "lobby/tiles/LobbyGamePanelDoubleSkin.h"

namespace lobby {
namespace {

LobbyGameContainer::Game UsualGame(const Json& json) {
  Record::Closed closed;
  auto game = std::make_shared<LobbyGame>();
  game->PageId = ParseEnum<PageId>(json.Text()).value_or(PageId::None);
  if (game->PageId == PageId::None)
    MQLogger::LogError(json.Text() +
                       " has a tile and no page: give its game.json a \"number\", or add it to core/names/PageId.h");
  std::string folder = Lower(json.Text()), own = PageNameMapping::GetPageName(game->PageId);
  game->ServerId = own.empty() ? folder : own;  // the casino may call it otherwise
  game->UiTemplate = Template(LobbyGame::usualTemplate);
  constexpr std::pair<LobbyImagesSizeType, const char*> sizes[] = {{LobbyImagesSizeType::singleTile, "single"},
                                                                   {LobbyImagesSizeType::doubleVTile, "vertical"},
                                                                   {LobbyImagesSizeType::doubleHTile, "horizontal"}};
  for (auto [size, name] : sizes) {
    LobbyImagesSizeTitlePair image;
    image.SizeType = size;
    image.ImageTitle = "games/" + folder + "/tile_" + name;
    game->ImagesList.push_back(std::move(image));
  }
  return game;
}

// Else its tile opens nothing. Who is played at another game's addresses shares its request.
void CheckRequest(const GameModule& module) {
  if (module.lobbyRequest == RequestKey::None && module.urlPrefix == "/" + module.serverId + "/")
    MQLogger::LogError(module.serverId + " has a tile and no request: give its game.json a \"number\", or add " +
                       NameOf(module.game) + " to core/names/RequestKey.h");
}

// A game that this client can't play yet has no module that says its name; the lobby announces it nevertheless.
void Announce(const LobbyGame& game) {
  auto module = std::ranges::find(GameModule::Registered(), game.PageId, &GameModule::page);
  if (module != GameModule::Registered().end()) return CheckRequest(*module);
  if (game.ServerId.empty()) return;
  PageNameMapping::RegisterPage(game.PageId, game.ServerId);
  GameName name = GameNameMapping::GetGameNameByIdPageId(game.PageId);
  if (name != GameName::Undefined) GameNameMapping::RegisterGame(name, game.ServerId);  // features have a tile too
}

}  // namespace

LobbyGameContainer::LobbyGameContainer() {
  GameModule::RegisterAll();
  Json games = raw("games");
  for (const GameModule& module : GameModule::Registered())
    if (module.isNumbered) games.Add(NameOf(module.page));
  for (const Json& tile : FeatureEntries("lobbyTiles")) games.Add(tile);
  for (const Json& game : games.Items()) {
    cachedGames.push_back(game.IsText()                ? UsualGame(game)
                          : game.Has("DoubleTemplate") ? ReadValue<std::shared_ptr<LobbyGameDoubleSkin>>(game)
                                                       : ReadValue<Game>(game));
    if (cachedGames.back()) Announce(*cachedGames.back());
    else cachedGames.pop_back();
  }
}

const std::vector<LobbyGameContainer::Game>& LobbyGameContainer::GetGames() const {
  if (!std::exchange(isValidate, true)) {
    validateGames = cachedGames;
    std::erase_if(validateGames, [](const Game& game) { return !game->UiTemplate; });
  }
  return validateGames;
}

void LobbyGameContainer::ReplaceGame(const Game& game) {
  if (!game) return;
  std::ranges::replace_if(
      cachedGames, [&](const Game& old) { return old->PageId == game->PageId; }, game);
  isValidate = false;
}

LobbyGameContainer::Game LobbyGameContainer::Find(PageId page) const {
  auto found = std::ranges::find(GetGames(), page, [](const Game& game) { return game->PageId; });
  return found == validateGames.end() ? nullptr : *found;
}

LobbyGameContainer::Game LobbyGameContainer::FindByTile(const std::string& tileType) const {
  PageId page = PageNameMapping::GetPageId(Lower(tileType));
  return page == PageId::None ? nullptr : Find(page);
}

std::string LobbyImagesUtils::GetSpriteName(PageId page, const LobbyGameContainer* container) {
  auto game = container ? container->Find(page) : nullptr;
  if (!game) {
    MQLogger::LogError("LobbyImagesUtils.GetSpriteName: languageImageList for " + NameOf(page) + " is null");
    return {};
  }
  if (game->ImagesList.empty()) return {};
  const auto* single = LobbyGame::FindImage(game->ImagesList, LobbyImagesSizeType::singleTile);
  return single ? single->ImageTitle : game->ImagesList.back().ImageTitle;
}

Asset<LobbyGame> LobbyGamesByPageId::GetLobbyGameByPageId(PageId page, PageId secondaryPage,
                                                          bool isReskinReplacedMainGame) const {
  for (const LobbyGamePreset& preset : lobbyGames)
    if (preset.PageId == page && preset.ReskinPageId == secondaryPage &&
        preset.IsReskinReplacingMainGame == isReskinReplacedMainGame)
      return preset.Game;
  return nullptr;
}

}  // namespace lobby
