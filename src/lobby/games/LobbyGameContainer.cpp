/*
 * Collects the games that can have a tile and finds them by page or tile type. The constructor
 * reads those that data describes, then adds a usual one for each known game whose page isn't
 * found. Lookups go through GetGames, a filtered copy of cachedGames that is made anew after
 * isValidate is reset, so whatever changes cachedGames must reset the flag. The first game of a
 * page wins.
 */
#include "lobby/games/LobbyGameContainer.h"

#include "core/Features.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "lobby/tiles/LobbyGamePanelDoubleSkin.h"

namespace lobby {
namespace {

// Pictures that a game brings besides: "tile_single_variant1" beside "tile_single".
Asset<LobbyImagesTitleVariants> VariantsOf(const std::string& title) {
  auto brought = [&](const char* end) { return Picture::Exists(title + end) ? title + end : ""; };
  std::string first = brought("_variant1"), second = brought("_variant2");
  // With neither picture there is no variants object at all, and GetTitle then keeps to the
  // ordinary title.
  if (first.empty() && second.empty()) return nullptr;
  auto variants = std::make_shared<LobbyImagesTitleVariants>();
  variants->titleVariant1 = first;
  variants->titleVariant2 = second;
  return variants;
}

LobbyGameContainer::Game UsualGame(const core::Game& known) {
  Record::Closed closed;
  auto game = std::make_shared<LobbyGame>();
  game->PageId = known.page;
  game->ServerId = known.server;
  game->UiTemplate = Template(LobbyGame::usualTemplate);
  constexpr std::pair<LobbyImagesSizeType, const char*> sizes[] = {{LobbyImagesSizeType::singleTile, "single"},
                                                                   {LobbyImagesSizeType::doubleVTile, "vertical"},
                                                                   {LobbyImagesSizeType::doubleHTile, "horizontal"}};
  for (auto [size, name] : sizes) {
    LobbyImagesSizeTitlePair image;
    image.SizeType = size;
    // A game with the id "x" gets "games/x/tile_single", "games/x/tile_vertical" and
    // "games/x/tile_horizontal".
    image.ImageTitle = "games/" + known.id + "/tile_" + name;
    image.ImageTitleVariants = VariantsOf(image.ImageTitle);
    game->ImagesList.push_back(std::move(image));
  }
  return game;
}

}  // namespace

LobbyGameContainer::LobbyGameContainer() {
  Json tiles = raw("games");
  // Features' tiles come after the container's own, so for the same page Find returns the
  // container's.
  for (const Json& tile : FeatureEntries("lobbyTiles")) tiles.Add(tile);
  for (const Json& tile : tiles.Items()) {
    // The mere presence of "DoubleTemplate" decides that the entry is read as a game of two skins.
    Game game =
        tile.Has("DoubleTemplate") ? ReadValue<std::shared_ptr<LobbyGameDoubleSkin>>(tile) : ReadValue<Game>(tile);
    if (!game) continue;
    cachedGames.push_back(std::move(game));
  }
  // Find sees only games with a template, so an entry that has none doesn't keep the usual game
  // from being added.
  for (const core::Game& game : Games())
    if (!Find(game.page)) cachedGames.push_back(UsualGame(game));
  // Find has already filled the filtered list, without the usual games added since; the reset
  // makes the next GetGames include them.
  isValidate = false;
}

const std::vector<LobbyGameContainer::Game>& LobbyGameContainer::GetGames() const {
  // Filters once and then hands out the same vector. A reference to it shows other contents after
  // ReplaceGame and the next call.
  if (!std::exchange(isValidate, true)) {
    validateGames = cachedGames;
    std::erase_if(validateGames, [](const Game& game) { return !game->UiTemplate; });
  }
  return validateGames;
}

void LobbyGameContainer::ReplaceGame(const Game& game) {
  if (!game) return;
  // Replaces in place, so the order stays. A game whose page isn't in the list is not added.
  std::ranges::replace_if(cachedGames, [&](const Game& old) { return old->PageId == game->PageId; }, game);
  isValidate = false;
}

LobbyGameContainer::Game LobbyGameContainer::Find(PageId page) const {
  auto found = std::ranges::find(GetGames(), page, [](const Game& game) { return game->PageId; });
  // Comparing with validateGames is right because GetGames returns that very vector.
  return found == validateGames.end() ? nullptr : *found;
}

LobbyGameContainer::Game LobbyGameContainer::FindByTile(const std::string& tileType) const {
  // Lowered first, so that the case of the tile's type doesn't matter.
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
  // All three values must match, and the first such preset wins.
  for (const LobbyGamePreset& preset : lobbyGames)
    if (preset.PageId == page && preset.ReskinPageId == secondaryPage &&
        preset.IsReskinReplacingMainGame == isReskinReplacedMainGame)
      return preset.Game;
  return nullptr;
}

}  // namespace lobby
