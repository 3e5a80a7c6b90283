// Pennavor: pelicans on the first, the middle and the last reel let one of them sail to money, a chest or an island.
// Free games have one of three gifts: lamps that light their reels, reels that mirror each other, or a giant in the
// middle.
#include "standin/Cascades.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// Changes the landed window by the gift of a free game, then writes out the line wins and turns
// pelicans into a prize. Fill stores the window in the output before lamps spread, and Pay reads
// it back from there, so Fill has to run first. The kept mode text, such as "FG1" or "SFG2",
// carries the kind and the gift from the spin that triggers free games into those games.
constexpr int width = 5, high = 5, lastReel = width - 1, wild = 0, pelican = 10;
// The first three values equal the digit that ends a free mode, so their order is tied to the kept
// modes and the strip names.
enum Gift { Light, Mirror, Giant, None };

std::string Mode(const Deal& deal) { return deal.free ? deal.kept["mode"].Text() : "BG"; }
// "SFG2" ends in 2 and gives Giant; "BG" has no digit and must be caught first.
Gift GiftOf(const std::string& mode) { return mode == "BG" ? None : Gift(mode.back() - '0'); }
std::string KindOf(const std::string& mode) { return mode.substr(0, mode.size() - 1); }

// Each lamp lights the other cells of its reel.
void Spread(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  Json all = Json::List();
  for (int reel = 0; reel < width; ++reel) {
    std::vector<int> from, to;
    // Negative cells are neither lamps nor lit. A wild on cell 7 gives from 7 and to 2, 12, 17 and
    // 22.
    for (int cell = reel; cell < int(window.size()); cell += width)
      if (int symbol = window[size_t(cell)]; symbol >= 0) (symbol == wild ? from : to).push_back(cell);
    if (from.empty()) continue;
    for (int cell : to) window[size_t(cell)] = wild;
    all.Add(Json::Object({{"poses_from", from}, {"poses_to", to}}));
  }
  if (all.Size() > 0) deal.output.Set("wild_expand", std::move(all));
}

void Fill(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::string mode = Mode(deal);
  Gift gift = GiftOf(mode);
  // Drawn once before the loop, so the three middle reels share one symbol.
  int giant = gift == Giant ? std::stoi(DrawName(deal.dice, deal.data["giants"])) : 0;
  for (int cell = 0; cell < width * high; ++cell) {
    int reel = cell % width, &symbol = window[size_t(cell)];
    if (symbol < 0) continue;
    // Cell 8 is row 1, reel 3, and copies 8 - 3 + 4 - 3 = 6, which is row 1, reel 1.
    if (gift == Mirror && reel > lastReel / 2) symbol = window[size_t(cell - reel + lastReel - reel)];
    if (gift == Giant && reel > 0 && reel < lastReel) symbol = giant;
  }
  // Stored before Spread, which would turn pelicans beside a lamp into wilds.
  deal.output.Set("game_mode", mode).Set("window", window).Set("windowcr", nullptr);
  if (gift == Light) Spread(deal);
}

std::vector<int> Pelicans(const std::vector<int>& window, int reel) {
  std::vector<int> cells;
  for (int cell = reel; cell < int(window.size()); cell += width)
    if (window[size_t(cell)] == pelican) cells.push_back(cell);
  return cells;
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json lines = Json::List();
  Cents sum = 0;
  for (const auto& line : spin.lines) {
    std::vector<int> cells;  // the whole line, also where it doesn't win
    // The row text "01210" gives cells 0, 6, 12, 8 and 4, as the count so far is the reel.
    for (char row : deal.data["lines"]["rows"][size_t(line.line - 1)].Text())
      cells.push_back((row - '0') * width + int(cells.size()));
    sum += line.win;
    lines.Add(Json::Object({{"symb", line.symbol},
                            {"line", line.line},
                            {"deg", line.cells},
                            {"win", MoneyText(line.win)},
                            {"pos", cells}}));
  }
  deal.output.Set("line_wins", std::move(lines)).Set("spin_line_win", MoneyText(sum));

  std::vector<int> landed = NumbersOf(deal.output["window"]), places;
  int reels = 0;
  for (int reel = 0; reel < width; reel += 2) {
    std::vector<int> cells = Pelicans(landed, reel);
    reels += !cells.empty();
    places.insert(places.end(), cells.begin(), cells.end());
  }
  spin.freeSpins = 0;
  Json special = Json::Object({{"symb", pelican}, {"deg", places.size()}, {"pos", places}});
  std::string mode = Mode(deal);
  if (deal.free) {
    // Here the middle reel isn't needed. Under Mirror the last reel repeats the first, so a
    // pelican on one is enough.
    if (Pelicans(landed, 0).empty() || Pelicans(landed, lastReel).empty()) return;
    spin.freeSpins = std::stoi(DrawName(deal.dice, deal.data["more"][KindOf(mode)]));
    special.Set("fg_type", mode);
  } else {
    if (reels < 3) return;
    std::string find = DrawName(deal.dice, deal.data["finds"]);
    special.Set("map_type", find);
    if (find == "Credits") {
      // Sums are hundredths of the bet: 250 at a bet of 200 pays 500.
      Cents prize = std::stoll(DrawName(deal.dice, deal.data["sums"])) * deal.bet / 100;
      spin.bonusWin += prize;
      special.Set("prize", MoneyText(prize));
    } else {
      std::string kind = find == "SFG" ? find : "FG";
      spin.freeSpins = std::stoi(DrawName(deal.dice, deal.data["spins"][kind]));
      mode = kind + std::to_string(deal.dice.Next(3));
      // Kept for the free spins, where Mode reads it.
      deal.kept.Set("mode", mode);
      special.Set("fg_type", mode);
    }
  }
  deal.output.Set("special", special.Set("fs_triggered", spin.freeSpins));
}

const bool dealt = Dealer::Add(
    "pennavor",
    {.strips =
         [](const Deal& deal) { return deal.free ? "FG" + std::to_string(GiftOf(Mode(deal))) : std::string("BG"); },
     .window = Fill,
     .wins = Pay});

}  // namespace
}  // namespace standin
