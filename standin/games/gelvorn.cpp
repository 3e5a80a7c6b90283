// Gelvorn: covered shields turn into one symbol each; a reel full of them becomes armour, which may carry money or a
// multiplier and walks on in free spins.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Turns covers into symbols or armour, then pays what the armour carries. Uncover builds the
// armour by reel and keeps it, with the texts beside the cells, in deal.kept; Pay reads both back,
// so it has to come second. The kept armour is also what the next free spin moves one reel on.
// Loads are texts such as "Credit|250" or "Mult|3", told apart by their beginning.
constexpr int wild = 0, scatter = 10, special = 14, width = 5, rows = 3, firstCovered = 12, lastCovered = 13;
using Window = std::vector<int>;

// What a whole reel becomes, as the answer writes it beside its cells; "": only wild.
std::string Load(Deal& deal) {
  const Json& odds = deal.data["armour"];
  // One draw serves both shares: with gold 20 and times 30, 0 to 19 is money, 20 to 49 a
  // multiplier and the rest only wild.
  int drawn = deal.dice.Next(100), gold = int(odds["gold"].Int()), times = int(odds["times"].Int());
  if (drawn < gold) return "Credit|" + deal.dice.Pick(odds["money"].Items()).Text();
  return drawn < gold + times ? "Mult|" + deal.dice.Pick(odds["by"].Items()).Text() : "";
}

void Uncover(Deal& deal) {
  Window& window = deal.spin.window;
  std::vector<std::string> beside(window.size());
  Json armour = Json::Object();  // by reel
  for (const auto& [reel, load] :
       deal.free&& deal.kept["walks"].Bool() ? deal.kept["armour"].Entries() : Json::Members())
    if (int next = std::stoi(reel) + 1; next < width) armour.Set(std::to_string(next), load);
  for (const auto& [reel, load] : armour.Entries())
    for (int row = 0; row < rows; ++row)
      window[size_t(row * width + std::stoi(reel))] = load.Text().empty() ? wild : special;
  // The copy is uncovered while window keeps its covers, since the counts below and the answer's
  // first window need them.
  Window last = window;
  for (int cover = firstCovered; cover <= lastCovered; ++cover) {
    // Drawn once for each kind of cover, so its cells on all reels open alike. The upper end is
    // left out, so neither a wild nor a scatter comes from here.
    int hidden = deal.dice.Next(1, scatter);
    for (int reel = 0; reel < width; ++reel) {
      int count = 0;
      for (int row = 0; row < rows; ++row) count += window[size_t(row * width + reel)] == cover;
      // Counted for each cover by itself: a reel with two 12 and one 13 is not full, and its cells
      // open as plain symbols.
      if (count == rows) armour.Set(std::to_string(reel), Load(deal));
      for (int row = 0; row < rows; ++row)
        if (int& symbol = last[size_t(row * width + reel)]; symbol == cover)
          symbol = count < rows ? hidden : armour[std::to_string(reel)].Text().empty() ? wild : special;
    }
  }
  for (const auto& [reel, load] : armour.Entries())
    for (int row = 0; row < rows; ++row) beside[size_t(row * width + std::stoi(reel))] = load.Text();
  deal.output = Json::Object(
      {{"game_mode", deal.free ? "FG" : "BG"}, {"reel_set", 0}, {"window", window}, {"final_window", last}});
  deal.kept.Set("armour", armour);
  // Armour from a base spin is kept for Pay but not moved; that from the first free spin walks in
  // the second.
  deal.kept.Set("walks", deal.free);  // what stood there before the series stays behind
  deal.kept.Set("beside", beside);
  // The special symbol is for the answer alone. From here on, a reel with a load counts as a wild
  // one.
  std::ranges::replace(last, special, wild);
  window = last;
}

// Adds up credits and multipliers from all armour, grants free spins for kegs and brings the
// running total in "won" up to date.
void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents credit = 0;
  int times = 0;
  for (const auto& [reel, load] : deal.kept["armour"].Entries()) {
    std::string text = load.Text();
    // The number is in hundredths of the bet: 250 at a bet of 40 gives 100.
    if (text.starts_with("Credit|")) credit += std::stoll(text.substr(7)) * deal.bet / 100;
    // Multipliers of several reels are added, so 2 and 3 make 5.
    if (text.starts_with("Mult|")) times += std::stoi(text.substr(5));
  }
  Cents lines = spin.LineSum(), before = Cents(deal.kept["won"].Int());
  std::vector<int> kegs = CellsOf(spin.window, scatter);
  const Json& spins = deal.data["kegs"][deal.free ? "FG" : "BG"];
  // Two kegs are enough in free spins, three are needed otherwise. With fewer, the scatter win is
  // dropped as well.
  spin.freeSpins = int(kegs.size()) >= (deal.free ? 2 : 3) ? DrawNumber(deal.dice, spins) : 0;
  if (spin.freeSpins == 0) spin.scatterWin = 0;
  Json beside = deal.kept["beside"];
  for (int cell : kegs)
    if (cell % width == width - 1 && spin.freeSpins > 0)
      beside.Items()[size_t(cell)] = "FG|" + std::to_string(spin.freeSpins);
  Cents sum = lines + credit, product = sum * std::max(1, times);
  spin.bonusWin = product - lines;
  deal.output.Set("windowmisc", beside)
      .Set("credit_win", MoneyText(credit))
      .Set("spin_line_win", MoneyText(lines))
      .Set("cumul_win", MoneyText(before + sum + spin.scatterWin));
  if (times > 0 && sum > 0)
    deal.output.Set("spin_mult", times).Set("cumul_win_after_mult", MoneyText(before + product + spin.scatterWin));
  deal.kept.Set("won", before + product + spin.scatterWin);
  spin.scatters.clear();
  if (spin.freeSpins > 0)
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", kegs.size()},
                                             {"pos", kegs},
                                             {"fs_win", spin.freeSpins},
                                             {"scatters_win", MoneyText(spin.scatterWin)}}));
}

const bool dealt = Dealer::Add("gelvorn", {.window = Uncover, .wins = Pay});

}  // namespace
}  // namespace standin
