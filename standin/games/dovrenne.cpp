// Dovrenne: a wheel gives money or free spins. Free spins multiply what they win; in them the wheel gives spins of a
// second kind, which come first and keep the multiplier.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Dance does its work once the lines are known: it books the spin on its counter, multiplies the
// lines, turns the wheel if enough scatters show, and reports. Its state lives in deal.kept: spins
// played and won for each kind, the multiplier and the money so far. Kind reads those counters for
// the strips and again at the start of Dance, before they move, so both see the same kind.
constexpr int scatter = 10, wildScatter = 11;

std::string Kind(const Deal& deal) {
  return !deal.free ? "BG" : deal.kept["total1"].Int() > deal.kept["played1"].Int() ? "FG1" : "FG0";
}

// "Spins|8" or "Money|250", in hundredths of the bet.
std::pair<bool, int> Read(const std::string& sector) {
  return {sector.starts_with("Spins"), std::stoi(sector.substr(sector.find('|') + 1))};
}

void Dance(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json& kept = deal.kept;
  // Must come before the counting: with 2 of 3 played this is FG1, but once the third is booked
  // Kind would say FG0.
  std::string kind = Kind(deal);
  auto count = [&](const char* key, long long by) { kept.Set(key, kept[key].Int() + by); };
  if (kind == "FG0") {
    // A new multiplier comes with each FG0 spin and holds for the FG1 spins won after it; both FG1
    // counters start afresh.
    kept.Set("mult", DrawWeighted(deal.dice, deal.data["multipliers"])).Set("played1", 0).Set("total1", 0);
    count("played0", 1);
  }
  if (kind == "FG1") count("played1", 1);
  int times = deal.free ? int(kept["mult"].Int()) : 0;
  Cents lines = 0;
  for (auto& line : spin.lines) lines += line.win *= std::max(1, times);

  std::vector<int> cells;
  for (size_t cell = 0; cell < spin.window.size(); ++cell)
    if (spin.window[cell] == scatter || spin.window[cell] == wildScatter) cells.push_back(int(cell));
  int least = deal.free ? 2 : 3;
  spin.freeSpins = 0;
  if (int(cells.size()) >= least) {
    // Five or more share one wheel, so 6 scatters in free spins read "FG_5".
    const Json& sectors =
        deal.data["wheel"][(deal.free ? "FG_" : "BG_") + std::to_string(std::min<size_t>(cells.size(), 5))];
    int stop = deal.dice.Next(int(sectors.Size()));
    auto [isSpins, value] = Read(sectors[stop].Text());
    // Spins won during free spins of either kind go to FG1. Otherwise the value is money: 250 at a
    // bet of 200 pays 500.
    if (isSpins) count(deal.free ? "total1" : "total0", value);
    else spin.bonusWin = value * deal.bet / 100;
    deal.output.Set("special", Json::Object({{"scatters", cells.size()},
                                             {"pos", cells},
                                             {"scatter_win", MoneyText(spin.scatterWin)},
                                             {"wheel_stop", stop},
                                             {"fs_win", isSpins ? value : 0},
                                             {"wheel_win", MoneyText(spin.bonusWin)}}));
  }
  auto at = [&](const char* key) { return kept[key].Int(); };
  deal.output.Set("game_mode", kind)
      .Set("mult", times)
      .Set("spin_line_win", MoneyText(lines))
      .Set("current_win", MoneyText(spin.Win()));
  deal.output.Set("fs_left", at("total0") - at("played0")).Set("fs_left_fg1", at("total1") - at("played1"));
  deal.output.Set("fs_counters", Json::List({at("played0"), at("total0"), at("played1"), at("total1")}));
  Cents before = at("won");
  kept.Set("won", before + spin.Win());
  deal.output.Set("cumul_win", MoneyText(before + spin.Win() - spin.bonusWin));  // the wheel's money comes on top
}

const bool dealt = Dealer::Add("dovrenne", {.strips = Kind, .wins = Dance});

}  // namespace
}  // namespace standin
