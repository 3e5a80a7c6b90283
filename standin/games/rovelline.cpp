// Rovelline: rockets of the middle reel light others. In one kind of free spins what burns stays, in the other all of
// it is gathered and comes back in the last one.
#include <array>

#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int scatter = 8, width = 5, middleReel = 2;
constexpr std::array wilds = {0, 10, 11};

int LevelOf(int symbol) {  // -1: none
  auto found = std::ranges::find(wilds, symbol);
  return found == wilds.end() ? -1 : int(found - wilds.begin());
}
// A symbol that is no rocket has level -1 and so becomes 0; then 0 becomes 10, 10 becomes 11, and
// 11 stays.
int Grown(int symbol) { return wilds[size_t(std::min(LevelOf(symbol) + 1, 2))]; }

std::string Kind(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : ""; }

// Targets are collected during the scan and grown after it, so a rocket lit on the middle reel
// lights nothing itself in this spin. A cell hit twice is listed twice and grows twice, from a
// plain symbol to 10.
void LightOthers(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> lit;
  for (size_t cell = middleReel; cell < window.size(); cell += width)
    for (int more = LevelOf(window[cell]) < 0 ? 0 : deal.dice.Next(1, 4); more > 0; --more) {
      int to = deal.dice.Next(3) * width + deal.dice.Next(middleReel + 1);
      if (window[size_t(to)] != scatter) lit.push_back(to);
    }
  deal.output.Set("window", window);
  for (int cell : lit) window[size_t(cell)] = Grown(window[size_t(cell)]);
  if (!lit.empty()) deal.output.Set("wild_positions", lit).Set("window_after_wild_feat", window);
}

// A kept rocket replaces whatever landed on its cell, scatters included. If another rocket lands
// there, the kept one grows a level, say from 0 to 10, whatever the level of the new one.
void Stay(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  Json burning = deal.kept["burning"];
  for (size_t cell = 0; cell < window.size(); ++cell)
    if (int before = int(burning[int(cell)].Int(-1)); before >= 0)
      window[cell] = LevelOf(window[cell]) >= 0 ? Grown(before) : before;
  std::vector<int> now;
  for (int symbol : window) now.push_back(LevelOf(symbol) >= 0 ? symbol : -1);
  deal.kept.Set("burning", now);
}

void Gather(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  int held = int(deal.kept["held"].Int());
  // left still counts the current spin, as Wins lowers it later, so 1 means the last. Three
  // scatters also hold the rockets back, since the wheel then adds spins to this series.
  if (deal.kept["left"].Int() > 1 || std::ranges::count(window, scatter) >= 3) {
    for (int symbol : window) held += LevelOf(symbol) >= 0;
  } else {
    for (int& symbol : window)
      if (LevelOf(symbol) >= 0) symbol = deal.dice.Next(1, 8);
    // Each held rocket raises a random cell by one level. The cap leaves room for the loop to end:
    // on 15 cells with two scatters, the other 13 take three steps each, 39 in all.
    for (int more = std::min(held, 30); more > 0;) {
      int& symbol = window[size_t(deal.dice.Next(int(window.size())))];
      if (symbol != scatter && LevelOf(symbol) < 2) {
        symbol = Grown(symbol);
        --more;
      }
    }
  }
  deal.kept.Set("held", held);
  deal.output.Set("cumul_num_wilds", held);
}

void Window(Deal& deal) {
  std::string kind = Kind(deal);
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("game_type", kind);
  if (kind == "sticky") Stay(deal);
  else if (kind == "collection") Gather(deal);
  else LightOthers(deal);
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = 0;
  for (auto& line : spin.lines) {
    // Rockets add up and do not multiply: 10 counts 2 and 11 counts 3, so a line with one of each
    // pays fivefold. Symbol 0 adds nothing, and max then keeps the plain win.
    int times = 0;
    for (int place : line.places)
      if (int level = LevelOf(spin.window[size_t(place)]); level > 0) times += level + 1;
    lines += line.win *= std::max(1, times);
  }
  deal.output.Set("spin_line_win", MoneyText(lines));
  spin.freeSpins = 0;
  std::vector<int> wheels = CellsOf(spin.window, scatter);
  if (wheels.size() >= 3) {
    const Json& sectors = deal.data["wheel"]["all"];
    std::string kind, names[] = {"Credit", "Stays", "Gathers"}, sent[] = {"credit", "sticky", "collection"};
    int value = 0;
    // A series goes on as it is. Its last spin turns up no money while rockets are still in the box: they must go off.
    bool holds = Kind(deal) == "collection" && deal.kept["left"].Int() <= 1;
    // In free spins the wheel is drawn again until it shows the running kind, or money unless
    // holds forbids it, so the data must offer a sector that fits.
    do {
      std::string sector = deal.dice.Pick(sectors.Items()).Text();
      // A sector such as Stays|8 gives sticky and 8. The place in names picks the entry in sent,
      // so both lists must keep the same order.
      kind = sent[std::ranges::find(names, sector.substr(0, sector.find('|'))) - names];
      value = std::stoi(sector.substr(sector.find('|') + 1));
    } while (deal.free && kind != Kind(deal) && (holds || kind != "credit"));
    if (kind == "credit") {
      spin.bonusWin = value * deal.bet / 100;
      deal.output.Set("credits", MoneyText(spin.bonusWin));
    } else {
      spin.freeSpins = value;
      deal.kept.Set("kind", kind);
    }
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", wheels.size()},
                                             {"pos", wheels},
                                             {"wheel", kind},
                                             {"sum_credits", kind == "credit" ? value : 0},
                                             {"fs_win", spin.freeSpins}}));
  }
  // Takes off the spin just played if it was free and adds those just won: 3 left and 8 won give
  // 10. Gather and holds need the old count, so this comes last.
  deal.kept.Set("left", deal.kept["left"].Int() - deal.free + spin.freeSpins);
}

const bool dealt = Dealer::Add("rovelline", {.strips =
                                                 [](const Deal& deal) {
                                                   return Kind(deal) == "sticky" ? "FG_Sticky_Reels"
                                                          : deal.free            ? "FG_Collection_Reels"
                                                                                 : "BG_Reels";
                                                 },
                                             .window = Window,
                                             .wins = Wins});

}  // namespace
}  // namespace standin
