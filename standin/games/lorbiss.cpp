// Lorbiss: with trunks on three reels the one in the lift is opened; in free games each of them is.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Symbols 1 to lowest are the ordinary ones, which Spread and Rise may change; trunk, door and
// opener lie outside that range.
constexpr int width = 5, middle = 2, trunk = 0, door = 11, opener = 12, lowest = 9;

// The kind is stored by the paid spin that opens the free games, and it then picks both the strips
// and the promises.
std::string Mode(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : "BG"; }

// Twice the height above the middle of the board: the middle reel stands half a cell higher than its neighbours.
int Height(int cell) { return cell % width == middle ? 3 - cell / width * 2 : 2 - cell / width * 2; }
// On one reel the cells right above and below touch; on the next reel those at most half a cell
// higher or lower. Cell 6 has height 0 and touches 7 and 12 on the middle reel, at 1 and -1. A
// cell doesn't touch itself.
bool Touch(int a, int b) {
  int reels = std::abs(a % width - b % width), high = std::abs(Height(a) - Height(b));
  return reels == 0 ? high == 2 : reels == 1 && high <= 1;
}

// "Credits|300" is three bets.
Cents Worth(const Deal& deal, const std::string& text) {
  // Without a bar the whole text is the kind. Promises such as "Expand" or "FG1|8" are worth 0
  // here, as they pay in other ways.
  size_t bar = text.find('|');
  std::string kind = text.substr(0, bar), value = bar == text.npos ? "" : text.substr(bar + 1);
  if (kind == "Credits") return std::stoll(value) * deal.bet / 100;
  return kind == "Jackpot" ? JackpotPays(deal, value) : 0;
}

// Writes the new symbols into the window as well as into the output, so callers only collect them
// in to.
void Tell(Deal& deal, const char* type, const std::vector<int>& from, const std::map<int, int>& to) {
  Json changes = Json::List();
  for (auto [cell, symbol] : to) {
    changes.Add(Json::Object({{"to", cell}, {"id", symbol}}));
    deal.spin.window[size_t(cell)] = symbol;
  }
  deal.output.Set("upd_exp", Json::Object({{"type", type}, {"posfrom", from}, {"poses", std::move(changes)}}));
}

void Spread(Deal& deal, std::vector<int> from) {
  std::vector<int>& window = deal.spin.window;
  // In a paid spin one cell on each of the reels 0, 2 and 4 spreads: the lowest trunk there, or a
  // random cell of the upper three rows if the reel has none.
  if (!deal.free) {
    std::vector<int> all;
    for (int reel : {0, middle, width - 1}) {
      int at = reel + width * deal.dice.Next(3);
      for (int cell : from)
        if (cell % width == reel) at = cell;
      all.push_back(at);
    }
    from = std::move(all);
  }
  std::map<int, int> to;
  for (int cell : from)
    if (window[size_t(cell)] != trunk) window[size_t(cell)] = opener;
  // The window isn't changed during this pass, so a new door doesn't spread any further.
  for (int cell = 0; cell < int(window.size()); ++cell) {
    int symbol = window[size_t(cell)];
    bool isNear =
        symbol > trunk && symbol <= lowest && std::ranges::any_of(from, [=](int one) { return Touch(one, cell); });
    if (isNear && deal.dice.Chance(deal.data["service"]["spread"].Double())) to[cell] = door;
  }
  // Something has to change: if no cell was drawn, the first ordinary symbol from the top left
  // becomes a door, touching or not.
  if (to.empty())
    for (int cell = 0; cell < int(window.size()) && to.empty(); ++cell)
      if (int symbol = window[size_t(cell)]; symbol > trunk && symbol <= lowest) to[cell] = door;
  Tell(deal, "expand", from, to);
}

void Rise(Deal& deal, int pickers) {
  std::vector<int>& window = deal.spin.window;
  // The largest of three draws favours high numbers, which leave fewer symbols above them to be
  // replaced.
  int better = std::max({deal.dice.Next(1, 5), deal.dice.Next(1, 5), deal.dice.Next(1, 5)});
  size_t most = size_t(2 + pickers);
  std::vector<int> cells, from;
  std::set<int> symbols;
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (window[size_t(cell)] > better && window[size_t(cell)] <= lowest) cells.push_back(cell);
  deal.dice.Shuffle(cells);
  // After the shuffle, the first cell of each new symbol picks that symbol until the limit is
  // reached: three with one picker. Then all cells with a picked symbol change.
  for (int cell : cells)
    if (from.size() < most && symbols.insert(window[size_t(cell)]).second) from.push_back(cell);
  std::map<int, int> to;
  for (int cell : cells)
    if (symbols.contains(window[size_t(cell)])) to[cell] = better;
  if (!to.empty()) Tell(deal, "upgrade", from, to);
}

void Unpack(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<std::string> texts(window.size());
  std::vector<int> trunks;
  std::set<int> reels;
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (window[size_t(cell)] == trunk) {
      trunks.push_back(cell);
      reels.insert(cell % width);
    }
  const Json& promises = deal.data["promises"][Mode(deal)];
  int more = 0;
  std::string kept;  // what the one in the lift says
  for (int cell : trunks) {
    // A paid spin opens trunks on the middle reel alone; if there are several, the last one
    // decides.
    if (!deal.free && cell % width != middle) continue;
    std::string& text = texts[size_t(cell)] = kept = DrawName(deal.dice, promises);
    if (!deal.free || !deal.dice.Chance(deal.data["service"]["more"].Double())) continue;
    int spins = deal.dice.Next(1, 4);
    more += spins;
    text = "Extra|" + text + "|" + Mode(deal) + "|" + std::to_string(spins);
  }
  // Told before Spread and Rise change the window. Pay also finds the trunks here, since they are
  // replaced below.
  deal.output.Set("game_mode", Mode(deal)).Set("window", window).Set("windowmisc", texts);
  Cents gifts = 0;
  if (deal.free) {
    for (int cell : trunks) {
      std::string text = texts[size_t(cell)];
      // Cuts the promise out of its wrapping: "Extra|Credits|300|FG1|2" gives "Credits|300".
      if (text.starts_with("Extra|")) text = text.substr(6, text.find("|FG") - 6);
      gifts += Worth(deal, text);
    }
    if (!trunks.empty() && Mode(deal) == "FG1") Spread(deal, trunks);
    if (!trunks.empty() && Mode(deal) == "FG2") Rise(deal, int(trunks.size()));
    deal.output.Set("sum_credits", MoneyText(gifts)).Set("wild_count", gifts > 0 ? trunks.size() : 0);
  } else if (reels.size() >= 3 && reels.contains(middle)) {
    gifts = Worth(deal, kept);
    if (kept == "Expand") Spread(deal, trunks);
    if (kept == "Upgrade") Rise(deal, 1);
    if (kept.starts_with("FG")) {
      // "FG1|8" stores "FG1" as the kind and gives 8 free games.
      deal.kept.Set("kind", kept.substr(0, 3));
      more = std::stoi(kept.substr(4));
    }
  }
  deal.spin.bonusWin += gifts;
  deal.output.Set("more", more);
  // Has to come last, because Spread tells trunks from other cells.
  for (int wild : {trunk, opener}) std::ranges::replace(window, wild, door);  // all pay alike
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  deal.output.Set("spin_line_win", MoneyText(spin.LineSum()));
  // Unpack leaves the number in the output for this step, which takes it over and then sets the
  // entry to null.
  spin.freeSpins = int(deal.output["more"].Int());
  deal.output.Set("more", nullptr);
  if (spin.freeSpins == 0) return;
  std::vector<int> trunks = CellsOf(deal.output["window"], trunk);
  deal.output.Set("special", Json::Object({{"symb", trunk},
                                           {"deg", trunks.size()},
                                           {"pos", trunks},
                                           {"fs_triggered", spin.freeSpins},
                                           {"fs_type", deal.kept["kind"]}}));
}

const bool dealt = Dealer::Add(
    "lorbiss", {.strips = [](const Deal& deal) { return Mode(deal) + "_Reels"; }, .window = Unpack, .wins = Pay});

}  // namespace
}  // namespace standin
