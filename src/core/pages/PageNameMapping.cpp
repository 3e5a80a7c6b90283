#include "core/pages/PageNameMapping.h"

#include "core/Features.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/data/Field.h"

namespace core {
namespace {

// Pages that no feature lists, and what was registered.
std::vector<std::pair<PageId, std::string>>& Pages() {
  static std::vector<std::pair<PageId, std::string>> pages = {
      {PageId::WheelOfFortune, "wheel_of_fortune"},
      {PageId::SuperWheel, "super_wheel"},
      {PageId::LeaderboardGamePage, "leaderboard"},
      {PageId::RandomGame, "random_game"},
  };
  return pages;
}

}  // namespace

void PageNameMapping::RegisterPage(PageId page, std::string name) {
  auto known = std::ranges::find(Pages(), page, &std::pair<PageId, std::string>::first);
  if (known != Pages().end()) known->second = std::move(name);
  else Pages().emplace_back(page, std::move(name));
}

std::string PageNameMapping::GetPageName(PageId page) {
  for (const auto& [id, name] : Pages())
    if (id == page) return name;
  if (const Game& game = GameOf(page)) return game.server;
  for (const Json& tile : FeatureEntries("lobbyTiles"))
    if (ReadValue<PageId>(tile["PageId"]) == page) return tile["ServerId"].Text();
  MQLogger::Log("PageNameMapping: No pageName for page " + NameOf(page) + ".");
  return {};
}

PageId PageNameMapping::GetPageId(std::string_view pageName) {
  for (const auto& [id, name] : Pages())
    if (name == pageName) return id;
  if (const Game& game = GameOf(pageName)) return game.page;
  for (const Json& tile : FeatureEntries("lobbyTiles"))
    if (tile["ServerId"].Text() == pageName) return ReadValue<PageId>(tile["PageId"]);
  MQLogger::Log("PageNameMapping: No pageId for page " + std::string(pageName) + ". PageId set to PageId.None");
  return PageId::None;
}

}  // namespace core
