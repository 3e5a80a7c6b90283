#include "services/analytics/GameLocationEventData.h"

#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"

namespace services {
namespace {

using enum PageId;
const std::vector<PageId> usualGames = {Skivvet, Zarvel, Orvenna};
const std::vector<PageId> usualSlots = {Cazzorin, Quimbly,  Kelvaro,  Istrova,  Brellow,  Morvessa, Lumbrin,
                                        Hadrelle, Jorvath,  Pellirac, Ostravin, Nalbric,  Pirrowen, Quennel,
                                        Rastivel, Ulvarest, Sorbelle, Brastow,  Kavrenna, Dovrenne, Gelvorn,
                                        Cindrel,  Farrowin, Xandrel,  Tirrowen, Velkaris};

}  // namespace

bool GameLocationEventData::Covers(PageId page) const {
  return (PageIdIsSlot && Contains(slots.empty() ? usualSlots : slots, page)) ||
         (PageIdIsGame && Contains(games.empty() ? usualGames : games, page));
}

bool operator==(const GameLocationEventData& a, const GameLocationEventData& b) {
  bool subPages = a.SubPage == b.SubPage || (a.AltSubPage != SubPageId::None && a.AltSubPage == b.SubPage) ||
                  (b.AltSubPage != SubPageId::None && b.AltSubPage == a.SubPage);
  bool sameKind = (a.PageIdIsSlot && b.PageIdIsSlot) || (a.PageIdIsGame && b.PageIdIsGame);
  return subPages && (sameKind || a.Page == b.Page || a.Covers(b.Page) || b.Covers(a.Page));
}

}  // namespace services
