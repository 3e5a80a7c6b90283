// Lumbrin: three coins or clovers light lamps that pay; three cards are followed by others, and three alike among those
// decide the free games, in which clovers stay.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int card = 12, coin = 13, clover = 14;

void Stay(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> lighting, before, after;
  std::string kind = deal.free ? deal.kept["kind"].Text() : "";
  if (deal.free) {
    before = NumbersOf(deal.kept["clovers"]);
    deal.output.Set("fs_type", kind);
  }
  // The window is told before clovers cover it, so Deal3 still counts a card that lies under a
  // staying clover.
  deal.output.Set("window", window).Set("sticky_pos_st", before);
  for (int cell = 0; cell < int(window.size()); ++cell) {
    bool stays = std::ranges::count(before, cell) > 0;
    // Looks at the symbol before a staying clover replaces it. Such a cell lights a lamp if a coin
    // or clover landed there, or in any case in "FS3".
    if (window[size_t(cell)] == coin || window[size_t(cell)] == clover || (stays && kind == "FS3"))
      lighting.push_back(cell);
    if (stays) window[size_t(cell)] = clover;
    if (deal.free && window[size_t(cell)] == clover) after.push_back(cell);
  }
  // In a paid spin the list is empty, which clears the clovers of earlier free games.
  deal.kept.Set("clovers", after);
  deal.output.Set("sticky_pos_en", after);
  Json specials = Json::List();
  if (lighting.size() >= 3) {
    Cents pays = LineSlot::Of("lumbrin").PayApart(coin, lighting.size(), deal.bet);
    deal.spin.bonusWin += pays;
    specials.Add(Json::Object(
        {{"symb", coin}, {"deg", lighting.size()}, {"pos", lighting}, {"fs_win", 0}, {"win", MoneyText(pays)}}));
  }
  deal.output.Set("special", std::move(specials));
}

// Turns cards until one kind has come three times. won must be empty at the start, and the extras
// of all cards turned are added to spins.
Json TurnCards(Deal& deal, std::string& won, int& spins) {
  std::map<std::string, int> seen;
  Json cards = Json::List();
  while (won.empty()) {
    std::string kind = "FS" + std::to_string(deal.dice.Next(1, 4));
    int extra = deal.dice.Chance(deal.data["cards"]["more"].Double()) ? deal.dice.Next(1, 4) : 0;
    spins += extra;
    cards.Add(Json::Object({{"fs_type", kind}, {"extra_fs", extra}}));
    if (++seen[kind] == 3) won = kind;
  }
  return cards;
}

void Deal3(Deal& deal) {
  std::vector<int> cards = CellsOf(deal.output["window"], card);
  // Whatever was counted before is dropped: from here on the cards alone decide about free games.
  deal.spin.scatters.clear();
  deal.spin.freeSpins = 0;
  bool isLucky = deal.free && deal.kept["kind"].Text() == "FS2";
  // Two cards are enough in "FS2", otherwise it takes three.
  if (cards.size() < (isLucky ? 2 : 3)) return;
  Json special = Json::Object({{"symb", card}, {"deg", cards.size()}, {"pos", cards}, {"win", "0.00"}});
  int spins = deal.free ? 2 : 5;
  if (!deal.free) {
    std::string won;
    // The first Set runs before won is read for the second, so TurnCards has filled it by then.
    special.Set("fs_misc", TurnCards(deal, won, spins)).Set("fs_type", won);
    deal.kept.Set("kind", won).Set("clovers", Json::List());
  }
  deal.spin.freeSpins = spins;
  // Stay may have put the lamps' win into this list; the cards are added behind it.
  Json specials = deal.output["special"];
  specials.Add(special.Set("fs_win", spins));
  deal.output.Set("special", std::move(specials));
}

const bool dealt = Dealer::Add("lumbrin", {.window = Stay, .wins = Deal3});

}  // namespace
}  // namespace standin
