/*
 * Decides whether two places in the client match when either may stand for a whole kind of game.
 * The sub-pages must agree, and besides that the kind, the page, or one side's cover of the
 * other's page.
 */
#include "services/analytics/GameLocationEventData.h"

#include "core/games/Game.h"
#include "core/games/HasReels.h"
#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"

namespace services {
namespace {

bool IsAmong(PageId page, const std::vector<PageId>& given, bool areSlots) {
  const Game& game = GameOf(page);
  // A filled list is taken as it stands; only an empty one asks whether the page has a game and
  // whether that game has reels.
  return given.empty() ? game && HasReels(game) == areSlots : Contains(given, page);
}

}  // namespace

bool GameLocationEventData::Covers(PageId page) const {
  return (PageIdIsSlot && IsAmong(page, slots, true)) || (PageIdIsGame && IsAmong(page, games, false));
}

// Equality here is symmetric but not transitive: two different slots both equal a place that
// stands for all slots, yet not each other. Do not use it for keys or for removing duplicates.
bool operator==(const GameLocationEventData& a, const GameLocationEventData& b) {
  bool subPages = a.SubPage == b.SubPage || (a.AltSubPage != SubPageId::None && a.AltSubPage == b.SubPage) ||
                  (b.AltSubPage != SubPageId::None && b.AltSubPage == a.SubPage);
  bool sameKind = (a.PageIdIsSlot && b.PageIdIsSlot) || (a.PageIdIsGame && b.PageIdIsGame);
  return subPages && (sameKind || a.Page == b.Page || a.Covers(b.Page) || b.Covers(a.Page));
}

}  // namespace services
