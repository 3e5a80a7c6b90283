/*
 * Translates between pages and their text names, both ways. The list in Pages() is searched first,
 * then the games through GameOf; a miss is logged and answered with an empty text or None.
 * RegisterPage adds to the list or renames in it.
 */
#include "core/PageNameMapping.h"

#include "core/Game.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"

namespace core {
namespace {

std::vector<std::pair<PageId, std::string>>& Pages() {
  static std::vector<std::pair<PageId, std::string>> pages = {
      {PageId::WheelOfFortune, "wheel_of_fortune"},
      {PageId::SuperWheel, "super_wheel"},
      {PageId::JackPot, "jackpot"},
      {PageId::LeaderboardGamePage, "leaderboard"},
      {PageId::Promo, "promo_banner"},
      {PageId::HolidayEvent, "ded_moroz"},
      {PageId::RandomGame, "random_game"},
      {PageId::BonusesPage, "bonus_money"},
      {PageId::Marketplace, "marketplace"},
      {PageId::SurpriseNotify, "surprise_notify"},
      {PageId::ContestsRoot, "contest"},
      {PageId::BattleRoot, "battle"},
      {PageId::Sparks, "sparks"},
  };
  return pages;
}

}  // namespace

void PageNameMapping::RegisterPage(PageId page, std::string name) {
  // The search compares the page alone, so a known page gets its new name in place and has one
  // entry.
  auto known = std::ranges::find(Pages(), page, &std::pair<PageId, std::string>::first);
  if (known != Pages().end()) known->second = std::move(name);
  else Pages().emplace_back(page, std::move(name));
}

std::string PageNameMapping::GetPageName(PageId page) {
  for (const auto& [id, name] : Pages())
    if (id == page) return name;
  // Asked only after the list, so a name registered for a page wins over the server text of a game
  // there.
  if (const Game& game = GameOf(page)) return game.server;
  MQLogger::Log("PageNameMapping: No pageName for page " + NameOf(page) + ".");
  return {};
}

PageId PageNameMapping::GetPageId(std::string_view pageName) {
  // Letters must match exactly here, and where two pages share a name the earlier entry wins.
  for (const auto& [id, name] : Pages())
    if (name == pageName) return id;
  if (const Game& game = GameOf(pageName)) return game.page;
  MQLogger::Log("PageNameMapping: No pageId for page " + std::string(pageName) + ". PageId set to PageId.None");
  return PageId::None;
}

}  // namespace core
