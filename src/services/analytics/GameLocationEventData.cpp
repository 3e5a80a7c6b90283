#include "services/analytics/GameLocationEventData.h"

#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"

namespace services {
namespace {

const std::vector<std::string> usualGames = {"Skivvet", "Zarvel", "Orvenna"};
const std::vector<std::string> usualSlots = {
    "Cazzorin", "Quimbly",  "Kelvaro", "Istrova",  "Brellow",  "Morvessa", "Lumbrin",  "Hadrelle", "Jorvath",
    "Pellirac", "Ostravin", "Nalbric", "Pirrowen", "Quennel",  "Rastivel", "Ulvarest", "Sorbelle", "Brastow",
    "Kavrenna", "Dovrenne", "Gelvorn", "Cindrel",  "Farrowin", "Xandrel",  "Tirrowen", "Velkaris"};

bool IsAmong(PageId page, const std::vector<PageId>& given, const std::vector<std::string>& usual) {
  return given.empty() ? Contains(usual, NameOf(page)) : Contains(given, page);
}

}  // namespace

bool GameLocationEventData::Covers(PageId page) const {
  return (PageIdIsSlot && IsAmong(page, slots, usualSlots)) || (PageIdIsGame && IsAmong(page, games, usualGames));
}

bool operator==(const GameLocationEventData& a, const GameLocationEventData& b) {
  bool subPages = a.SubPage == b.SubPage || (a.AltSubPage != SubPageId::None && a.AltSubPage == b.SubPage) ||
                  (b.AltSubPage != SubPageId::None && b.AltSubPage == a.SubPage);
  bool sameKind = (a.PageIdIsSlot && b.PageIdIsSlot) || (a.PageIdIsGame && b.PageIdIsGame);
  return subPages && (sameKind || a.Page == b.Page || a.Covers(b.Page) || b.Covers(a.Page));
}

}  // namespace services
