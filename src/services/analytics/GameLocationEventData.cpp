#include "services/analytics/GameLocationEventData.h"

#include "core/Game.h"
#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"
#include "engine/data/Assets.h"
#include "engine/data/Json.h"

namespace services {
namespace {

// It has reels.
bool IsSlot(const Game& game) {
  static std::map<std::string, bool> known;
  auto found = known.find(game.id);
  if (found != known.end()) return found->second;
  Json told = ReadDataFile("games/" + game.id + "/game.json").value_or(Json());
  return known[game.id] = told["grid"].IsObject();
}

bool IsAmong(PageId page, const std::vector<PageId>& given, bool areSlots) {
  const Game& game = GameOf(page);
  return given.empty() ? game && IsSlot(game) == areSlots : Contains(given, page);
}

}  // namespace

bool GameLocationEventData::Covers(PageId page) const {
  return (PageIdIsSlot && IsAmong(page, slots, true)) || (PageIdIsGame && IsAmong(page, games, false));
}

bool operator==(const GameLocationEventData& a, const GameLocationEventData& b) {
  bool subPages = a.SubPage == b.SubPage || (a.AltSubPage != SubPageId::None && a.AltSubPage == b.SubPage) ||
                  (b.AltSubPage != SubPageId::None && b.AltSubPage == a.SubPage);
  bool sameKind = (a.PageIdIsSlot && b.PageIdIsSlot) || (a.PageIdIsGame && b.PageIdIsGame);
  return subPages && (sameKind || a.Page == b.Page || a.Covers(b.Page) || b.Covers(a.Page));
}

}  // namespace services
