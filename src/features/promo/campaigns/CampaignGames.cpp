/*
 * Works out which games count for a campaign and puts that into a line of text. GamesOf takes the
 * campaign's own list, or the lobby's tiles if there is none, and drops what can't be played or
 * never counts. GamesText uses its result both to decide whether there is anything to say and to
 * name the games.
 */
#include "features/promo/campaigns/CampaignGames.h"

#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"

namespace features::promo {
namespace {

constexpr size_t mostNamed = 4;

// Whose bets count for no campaign.
bool IsExcluded(const std::string& name) {
  static const std::vector<std::string> excluded = {"CAZZORIN", "SECRET_WHEEL", "MYSTERY_BOX", "SUPER_MYSTERY_BOX"};
  return Contains(excluded, Upper(name));
}

// A game needs an unlocked entry in the lobby and a tile as well; either alone isn't enough.
bool IsOpen(const std::string& name) {
  auto* lobby = GetModel<LobbyModel>();
  const auto* info = lobby->GetGameLobbyGameInfo(Upper(name));
  return info && !info->Locked &&
         std::ranges::any_of(lobby->Tiles(), [&](const auto& tile) { return tile->Type == Upper(name); });
}

std::string TitlesOf(const std::vector<PageId>& games) {
  std::vector<std::string> titles;
  for (PageId game : games) titles.push_back(core::TitleOf(GameOf(game)));
  return Join(titles, ", ");
}

}  // namespace

std::vector<PageId> GamesOf(const CampaignData& campaign) {
  std::vector<std::string> names = campaign.Games.value_or(std::vector<std::string>());
  if (names.empty())
    for (const auto& tile : GetModel<LobbyModel>()->Tiles()) names.push_back(tile->Type);
  std::vector<PageId> pages;
  // Page names are looked up in lower case, lobby names in upper case. The campaign's order is
  // kept, and a name listed twice stays twice.
  for (const std::string& name : names)
    if (PageId page = PageNameMapping::GetPageId(Lower(name));
        page != PageId::None && IsOpen(name) && !IsExcluded(name))
      pages.push_back(page);
  return pages;
}

std::string GamesText(const CampaignData& campaign) {
  std::vector<PageId> games = GamesOf(campaign);
  // A missing list means that nobody says which games count, while an empty one means all of them
  // and is handled below.
  if (campaign.IsDeposit() || !campaign.Games || games.empty()) return {};
  if (campaign.Games->empty()) {
    std::vector<PageId> others;
    for (const Game& game : Games())
      if (IsExcluded(game.server) && IsOpen(game.server)) others.push_back(game.page);
    return others.empty() ? Term("PromoGamesAll") : Format(Term("PromoGamesBut"), TitlesOf(others));
  }
  // Taken before the list is cut: of 7 games 4 are named and 3 are counted as more, while 4 games
  // are simply named.
  const size_t all = games.size();
  if (all > mostNamed) games.resize(mostNamed);
  return all > mostNamed ? Format(Term("PromoGamesMore"), TitlesOf(games), all - mostNamed)
                         : Format(Term("PromoGamesNamed"), TitlesOf(games));
}

}  // namespace features::promo
