// Ubrallo: reels of another height each spin that pay by ways, four kinds of free games, and a vault of thirty-six
// cells.
#include <array>

#include "engine/data/Assets.h"
#include "standin/Cascades.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// A window is always 36 cells, row * 6 + reel, with -1 where a reel is not that high. Reels
// settles heights and held wilds, lets Turn fill the window and stores what the next free game
// needs in deal.kept. Wins then pays the ways, hands the prizes to the vault and has Award settle
// the free games. Mode steers nearly all of it: the kind that Award keeps decides which strips
// turn and whether the multiplier, the wilds or the reels grow or the vault opens.
constexpr int width = 6, most = 6, usual = 3, wild = 0, low = 5, prize = 9, scatter = 10, empty = 11, hourglass = 12;
// The first also serves as the fewest reels that a way must cross. Inputs from firstOffer on buy
// free games: 2 is FG0, 5 is FG3.
constexpr int fewestScatters = 3, firstOffer = 2;
// The place in this list is the number sent as fg_type and the one that an offer leads to, so the
// order matters.
constexpr std::string_view kinds[] = {"FG0", "FG1", "FG2", "FG3"};
using Window = std::vector<int>;

std::string Mode(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : "BG"; }
std::string Strips(const Deal& deal) { return Mode(deal) + "_Reels"; }
int Count(const Window& window, int symbol) { return int(std::ranges::count(window, symbol)); }
bool IsBought(const Deal& deal) { return !deal.free && deal.input.Int() >= firstOffer; }

std::vector<int> Numbers(const Json& list) {
  std::vector<int> all(width);
  for (int reel = 0; reel < width; ++reel) all[size_t(reel)] = int(list[size_t(reel)].Int());
  return all;
}

// ---- the reels

std::vector<int> Heights(Deal& deal) {
  // Heights that were kept go before the draw: Award sets them to 3 as FG2 starts, and Reels
  // raises them.
  if (const Json& grown = deal.kept["heights"]; !grown.IsNull()) return Numbers(grown);
  std::vector<int> heights(width, usual);
  const Json& chances = deal.data["heights"][Mode(deal)];
  for (int& one : heights)
    if (!chances.IsNull()) one = DrawWeighted(deal.dice, chances);
  return heights;
}

// Wilds that are held stand on top of their reel, in front of whatever the strip brings.
void Turn(Deal& deal, const std::vector<int>& heights, const std::vector<int>& held) {
  // Read once and shared by later spins. If the file can't be read, an empty Json stays for good.
  static const Json strips = engine::ReadDataFile("games/ubrallo/strips.json").value_or(Json());
  Window& window = deal.spin.window;
  window.assign(width * most, -1);
  for (int reel = 0; reel < width; ++reel) {
    const Json& strip = strips[deal.spin.strips][size_t(reel)];
    // The strip is a ring, and it must not be empty: with 40 symbols and a stop at 39 the rows
    // show 39, 0, 1. Held wilds hide what the strip has in their rows, they don't push it down.
    int length = int(strip.Size()), stop = deal.dice.Next(length);
    for (int row = 0; row < heights[size_t(reel)]; ++row)
      window[size_t(row * width + reel)] =
          row < held[size_t(reel)] ? wild : int(strip[size_t((stop + row) % length)].Int());
  }
}

// Each cell draws for itself, so replaced symbols need not become the same one.
void Replace(Deal& deal, int symbol) {
  for (int& one : deal.spin.window)
    if (one == symbol) one = deal.dice.Next(low, prize);
}

void Bring(Deal& deal) {  // what was paid for
  // Scatters that fell by chance go first, so that exactly three are there. The shuffled reels
  // keep the three on different reels, and rows 0 and 1 ask for reels at least two high.
  Replace(deal, scatter);
  std::vector<int> reels = {0, 1, 2, 3, 4, 5};
  deal.dice.Shuffle(reels);
  for (int i = 0; i < fewestScatters; ++i)
    deal.spin.window[size_t(deal.dice.Next(2) * width + reels[size_t(i)])] = scatter;
}

void Reels(Deal& deal) {
  std::string mode = Mode(deal);
  std::vector<int> heights = Heights(deal), held = Numbers(deal.kept["held"]), fresh, grown;
  // A reel is never lower than its stack of held wilds, or some of them would be cut off.
  for (int reel = 0; reel < width; ++reel) heights[size_t(reel)] = std::max(heights[size_t(reel)], held[size_t(reel)]);
  Turn(deal, heights, held);
  if (IsBought(deal)) Bring(deal);
  // Has to follow Bring, so that bought scatters clear the prizes too. Otherwise a paid spin could
  // win free games and open the vault at once.
  if (Count(deal.spin.window, scatter) >= fewestScatters) Replace(deal, prize);  // one thing at a time
  const Window& window = deal.spin.window;
  deal.output.Set("game_mode", mode)
      .Set("window", window)
      .Set("reels_dim", heights)
      .Set("base_bet", MoneyNumber(deal.bet));
  if (mode == "FG1") {
    deal.output.Set("sticky_wilds_count", held);
    for (int cell = 0; cell < int(window.size()); ++cell)
      if (int& count = held[size_t(cell % width)]; window[size_t(cell)] == wild && cell / width >= count) {
        fresh.push_back(cell % width);
        ++count;
      }
    deal.kept.Set("held", held);
    deal.output.Set("reels_for_wild", fresh);
  }
  if (mode == "FG2") {
    // A reel grows by one at most, however many hourglasses it shows, and stops at six. The window
    // and reels_dim already sent keep the old height; the new one counts from the next spin.
    for (int reel = 0; reel < width; ++reel)
      for (int row = 0; row < heights[size_t(reel)]; ++row)
        if (window[size_t(row * width + reel)] == hourglass && heights[size_t(reel)] < most) {
          grown.push_back(reel);
          ++heights[size_t(reel)];
          break;
        }
    deal.kept.Set("heights", heights);
    deal.output.Set("expand", grown).Set("expand_count", grown.size());
  }
  deal.spin.counted.assign(window.size(), -1);  // ways are counted below
}

// ---- what wins

// A symbol on each reel from the left, wherever it stands: each way pays. One of wilds alone counts for the first
// symbol.
void PayWays(Deal& deal, int times) {
  const Window& window = deal.spin.window;
  Json wins = Json::List();
  for (int symbol = 1; symbol < prize; ++symbol) {
    long long ways = 1, ofWilds = 1;
    std::vector<int> cells;
    int reels = 0;
    for (; reels < width; ++reels) {
      int here = 0, wilds = 0;
      for (int cell = reels; cell < int(window.size()); cell += width) {
        if (window[size_t(cell)] != symbol && window[size_t(cell)] != wild) continue;
        cells.push_back(cell);
        ++here;
        wilds += window[size_t(cell)] == wild;
      }
      // Leaves before multiplying, so ways stays the product of the reels that were hit, and reels
      // is their number.
      if (here == 0) break;
      ways *= here;
      ofWilds *= wilds;
    }
    // Ways of wilds alone would be paid for all eight symbols, so only symbol 1 keeps them. With
    // 2, 1 and 3 hits and one wild on each reel, there are 6 ways, and the others get 5.
    if (symbol > 1) ways -= ofWilds;
    if (reels < fewestScatters || ways <= 0) continue;
    // Multiplied in full before the division, so that no cents are lost early: a table value of
    // 50, a bet of 20, 5 ways and times 2 give 100.
    Cents pays =
        ReadCents(deal.data["pays"][std::to_string(symbol)][size_t(reels - 1)]) * deal.bet * ways * times / 100;
    if (pays <= 0) continue;
    std::ranges::sort(cells);
    deal.spin.lines.push_back({symbol, 0, reels, pays, cells});
    wins.Add(Json::Object({{"symb", symbol}, {"deg", reels}, {"win", MoneyText(pays)}, {"pos", cells}}));
  }
  deal.output.Set("line_wins", std::move(wins));
}

// Starts from zero free spins, so fewer than three scatters leave none. In free games the kind
// stays and more spins are added; otherwise the kind is bought or drawn, and what it needs is put
// into deal.kept.
void Award(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  int runes = Count(spin.window, scatter);
  spin.scatters.clear();
  spin.freeSpins = 0;
  if (runes < fewestScatters) return void(spin.scatterWin = 0);
  deal.output.Set("scatter_win", MoneyText(spin.scatterWin));
  const Json& games = deal.data["games"];
  if (deal.free) {
    spin.freeSpins = int(games[Mode(deal)]["more"].Int());
    return void(deal.output.Set("retrigger_fs", spin.freeSpins));
  }
  int kind = IsBought(deal) ? int(deal.input.Int()) - firstOffer : DrawWeighted(deal.dice, games["chances"]);
  std::string name(kinds[size_t(kind)]);
  deal.kept.Set("kind", name).Set("times", 1);
  if (name == "FG2") deal.kept.Set("heights", std::vector<int>(width, usual));
  int spins = int(games[name]["spins"].Int());
  spin.freeSpins = name == "FG3" ? 1 : spins;  // the respins of the vault are one game
  deal.output.Set("fg_type", kind).Set("fs_win", spins);
}

// ---- the vault

struct Vault {
  std::array<int, width * most> cells{};  // hundredths of the bet; 0: empty
  std::array<int, width> rows{usual, usual, usual, usual, usual, usual};
  std::array<bool, width> locked{true, false, false, false, false, true}, multiplied{};

  // Sum below heeds neither lock nor height: prizes in a locked column or beyond its rows still
  // count there.
  bool IsOpen(int cell) const { return !locked[size_t(cell % width)] && cell / width < rows[size_t(cell % width)]; }
  long long Sum(int column) const {
    long long sum = 0;
    for (int cell = column; cell < int(cells.size()); cell += width) sum += cells[size_t(cell)];
    return sum;
  }
  Json Texts(const std::string& shut) const {
    Json texts = Json::List();
    for (int cell = 0; cell < int(cells.size()); ++cell)
      texts.Add(locked[size_t(cell % width)] ? shut
                : !IsOpen(cell)              ? "-1"
                                             : std::to_string(cells[size_t(cell)] > 0 ? cells[size_t(cell)] : empty));
    return texts;
  }
};

// A tool is offered if it can do something in this column and has not been used in this step. Its
// weight is the number of times it is put into the list: weights of 1 and 3 make the second come
// three times in four.
std::string Tool(Deal& deal, const Vault& vault, int column, const std::set<std::string>& taken) {
  std::vector<std::string> may;
  for (const auto& [name, weight] : deal.data["vault"]["tools"].Entries()) {
    bool fits = name == "Unlock" ? std::ranges::count(vault.locked, true) > 0
                : name == "Extend"
                    ? vault.rows[size_t(column)] < most
                    : vault.Sum(column) > 0 && !(name == "Multiplier" && vault.multiplied[size_t(column)]);
    if (fits && !taken.contains(name)) may.insert(may.end(), size_t(weight.Int()), name);
  }
  return deal.dice.Pick(may);
}

int Gold(Deal& deal) {
  return DrawWeighted(deal.dice, deal.data["vault"]["prizes"][Mode(deal) == "FG3" ? "FG3" : "BG"]);
}

// The answer shows each step before its tools have worked.
Cents Open(Deal& deal, Vault vault) {
  const Json& data = deal.data["vault"];
  const std::string shut = deal.dice.Next(2) ? "locked" : "-1";  // casinos say either
  Json steps = Json::List();
  Cents total = 0;
  // Ends after three steps in a row without a new prize or a tool; either one sets the count back
  // to 3.
  for (int left = usual; left > 0;) {
    std::vector<int> fresh;
    std::vector<std::string> tools(width, "-1");
    std::set<std::string> taken;
    Json step = Json::Object();
    for (int cell = 0; cell < int(vault.cells.size()); ++cell)
      if (vault.IsOpen(cell) && vault.cells[size_t(cell)] == 0 && deal.dice.Chance(data["prize"].Double())) {
        vault.cells[size_t(cell)] = Gold(deal);
        fresh.push_back(cell);
      }
    Json window = vault.Texts(shut);
    // A copy, so that a column unlocked during this step still counts as locked and gets its first
    // tool in the next one.
    std::array<bool, width> locked = vault.locked;
    for (int column = 0; column < width; ++column) {
      if (locked[size_t(column)]) {
        tools[size_t(column)] = shut;
        continue;
      }
      std::string tool = deal.dice.Chance(data["tool"].Double()) ? Tool(deal, vault, column, taken) : "";
      if (!(tools[size_t(column)] = tool).empty()) taken.insert(tool);
      if (tool == "Unlock") {
        // Takes the left column if it is locked and the right one is open already, or by a toss if
        // both are locked. Tool offers this only while one of them is locked.
        int opened = vault.locked[0] && (!vault.locked[width - 1] || deal.dice.Next(2) == 0) ? 0 : width - 1;
        vault.locked[size_t(opened)] = false;
        if (opened > 0) step.Set("unlock_reel", opened);
      }
      if (tool == "Extend") vault.rows[size_t(column)] = most;
      if (tool == "Multiplier") {
        int times = DrawWeighted(deal.dice, data["times"]);
        // The prizes themselves are changed, so later sums hold the factor. What falls into the
        // column afterwards is not multiplied.
        for (int cell = column; cell < int(vault.cells.size()); cell += width) vault.cells[size_t(cell)] *= times;
        vault.multiplied[size_t(column)] = true;
        step.Set("multiplier", times);
      }
      if (tool == "Collect") {
        // Prizes of 150 and 50 at a bet of 20 pay 40. They stay in the column, so they count again
        // when the respins are over.
        Cents pays = vault.Sum(column) * deal.bet / 100;
        total += pays;
        step.Set("collect", MoneyText(pays));
      }
    }
    left = fresh.empty() && taken.empty() ? left - 1 : usual;
    steps.Add(step.Set("respin_window", std::move(window))
                  .Set("special_reel", tools)
                  .Set("new_prizes_pos", fresh)
                  .Set("respin_left", left)
                  .Set("sum_collect", MoneyText(total)));
  }
  for (int column = 0; column < width; ++column) total += vault.Sum(column) * deal.bet / 100;
  deal.output.Set("respins", std::move(steps));
  return total;
}

// The prizes of each reel move up until the first stands on top.
void Prizes(Deal& deal) {
  const Window& window = deal.spin.window;
  std::vector<std::string> texts(window.size(), "-1");
  Vault vault;
  for (int reel = 0; reel < width; ++reel) {
    int first = -1;
    for (int row = 0; row < most; ++row) {
      size_t cell = size_t(row * width + reel);
      if (window[cell] != prize) continue;
      if (first < 0) first = row;
      int worth = Gold(deal);
      texts[cell] = std::to_string(worth);
      // Gaps between prizes stay: rows 1 and 3 become rows 0 and 2.
      vault.cells[size_t((row - first) * width + reel)] = worth;
    }
  }
  deal.output.Set("windowmisc", texts);
  // In FG3 the vault opens on each spin, with or without prizes. In the other free games prizes
  // are merely shown.
  if (Mode(deal) == "FG3" || (!deal.free && Count(window, prize) >= int(deal.data["respins"]["need"].Int())))
    deal.spin.bonusWin += Open(deal, vault);
}

void Wins(Deal& deal) {
  int times = Mode(deal) == "FG0" ? int(deal.kept["times"].Int(1)) : 1;
  PayWays(deal, times);
  if (Mode(deal) == "FG0") {
    bool grows = !deal.spin.lines.empty();
    deal.output.Set("multiplier", times).Set("fs_win", int(grows));  // there it says that the multiplier grows
    // Raised after the ways are paid, so a win counts with the old multiplier and the next spin
    // with the new one.
    if (grows) deal.kept.Set("times", times + 1);
  }
  Prizes(deal);
  Award(deal);
}

const bool dealt = Dealer::Add("ubrallo", {.strips = Strips, .window = Reels, .wins = Wins});

}  // namespace
}  // namespace standin
