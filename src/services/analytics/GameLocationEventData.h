#pragma once
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/data/Field.h"

namespace services {

// A place in the client. One may stand for every instant game or every slot; tutorials use it so.
struct GameLocationEventData {
  bool PageIdIsGame = field("PageIdIsGame");
  bool PageIdIsSlot = field("PageIdIsSlot");
  PageId Page = field("PageId");
  SubPageId SubPage = field("SubPageId");
  SubPageId AltSubPage = field("AltSubPageId");  // matches as well; `None` for none
  std::vector<PageId> games = field("games");    // empty: all games without reels
  std::vector<PageId> slots = field("slots");    // empty: all slots

  GameLocationEventData() = default;
  GameLocationEventData(PageId page, SubPageId subPage) : Page(page), SubPage(subPage) {}

  std::string ToString() const { return NameOf(Page) + "-" + NameOf(SubPage); }
  friend bool operator==(const GameLocationEventData& a, const GameLocationEventData& b);

 private:
  bool Covers(PageId page) const;
};

}  // namespace services
