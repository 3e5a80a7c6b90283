// Emvarrow: in hot spins a second window falls onto the first. Where a fiery wild has fallen, its lines are multiplied.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Drop lays the second window over the first and Pay settles it. Drop leaves the first window in
// deal.output, where Pay counts scatters, and puts the multiplier and the cells of fallen wilds in
// deal.kept, where Pay finds which lines to multiply. Lines are counted from the merged window.
constexpr int wild = 0, scatter = 10, blank = 11, width = 5;

void Drop(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  const Json& hot = deal.data["hot"];
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("reels", deal.spin.strips).Set("window", window);
  // Reset on each spin, or Pay would use the multiplier and cells of an earlier hot spin when this
  // one returns early.
  deal.kept.Set("by", 1).Set("dropped", Json::List());
  // Any draw but 0 ends it, so a setting of 5 makes one spin in 5 hot.
  if (deal.dice.Next(int(hot[deal.free ? "everyFree" : "every"].Int(5)))) return;
  std::vector<int> zone(window.size(), blank), wilds;
  for (size_t cell = 0; cell < window.size(); ++cell) {
    int drawn = deal.dice.Next(100);
    // No wild falls on the first reel: there a draw below 9 goes on to the next test, so 24 in 100
    // cells get a symbol of 1 to 4, against 15 elsewhere.
    if (drawn < 9 && cell % width) {
      zone[cell] = wild;
      wilds.push_back(int(cell));
    } else if (drawn < 24) zone[cell] = 1 + deal.dice.Next(4);
    if (zone[cell] != blank) window[cell] = zone[cell];
  }
  int by = !wilds.empty() && deal.dice.Next(int(hot["fiery"].Int(3))) == 0 ? DrawWeighted(deal.dice, hot["by"]) : 1;
  deal.output.Set("hz_window", zone).Set("window_w_hz", window).Set("multiplier", by);
  deal.kept.Set("by", by).Set("dropped", wilds);
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::vector<int> orbs = CellsOf(deal.output["window"], scatter);  // also those below a dropped symbol
  std::string count = std::to_string(orbs.size());
  spin.freeSpins = int(deal.data["scatter"][deal.free ? "more" : "spins"][count].Int());
  // The table starts at one scatter, so three read entry 2; the test on the count also keeps zero
  // scatters from giving an index below the start.
  spin.scatterWin =
      orbs.size() < 3 ? 0 : ReadCents(deal.data["pays"][std::to_string(scatter)][orbs.size() - 1]) * deal.bet / 100;
  spin.scatters = spin.freeSpins > 0 ? orbs : std::vector<int>();
  if (!spin.scatters.empty())
    deal.output.Set(
        "special",
        Json::Object({{"symb", scatter}, {"deg", orbs.size()}, {"pos", orbs}, {"fs_triggered", spin.freeSpins}}));
  deal.output.Set("scatter_win", MoneyText(spin.scatterWin));
  int by = int(deal.kept["by"].Int(1));
  if (by < 2) return;
  Json multiplied = Json::List(), plain = Json::List();
  for (auto& line : spin.lines) {
    bool burns = std::ranges::any_of(deal.kept["dropped"].Items(), [&](const Json& cell) {
      return std::ranges::find(line.places, int(cell.Int())) != line.places.end();
    });
    // Once per line, however many fallen wilds it crosses: 20 by 5 is 100.
    if (burns) line.win *= by;
    (burns ? multiplied : plain)
        .Add(Json::Object({{"symb", line.symbol},
                           {"line", line.line},
                           {"deg", line.cells},
                           {"pc", 1},
                           {"win", MoneyText(line.win)}}));
  }
  deal.output.Set("line_wins", std::move(plain)).Set("line_wins_multiplied", std::move(multiplied));
}

const bool dealt = Dealer::Add("emvarrow", {.window = Drop, .wins = Pay});

}  // namespace
}  // namespace standin
