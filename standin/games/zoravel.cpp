// Zoravel: coins with amounts, which a sack gathers; a safe pays it, empties it to what it began with, or ends the
// series.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int width = 5, coin = 10, safe = 11, lastReel = width - 1;

// Decides what an opened safe does. Once the count of spins has reached the limit it is "end"
// without a draw; before that, "collect" can be drawn at any time, "reset" only if the sack has
// grown beyond its start, and "end" only after the sack has been paid at least once.
std::string Inside(Deal& deal, Cents sack) {
  const Json& weights = deal.data["safe"];
  if (deal.kept["spins"].Int() >= weights["spins"].Int()) return "end";
  std::vector<std::pair<std::string, int>> all = {{"collect", int(weights["collect"].Int())}};
  // There is something to lose.
  if (sack > deal.kept["start"].Int()) all.emplace_back("reset", int(weights["reset"].Int()));
  if (deal.kept["paid"].Bool()) all.emplace_back("end", int(weights["end"].Int()));
  int sum = 0;
  for (const auto& [name, weight] : all) sum += weight;
  // A draw by weight: with weights 5, 3 and 2 the sum is 10, and a 6 leaves 1 after the first and
  // falls below zero at the second, which is chosen.
  int drawn = deal.dice.Next(sum);
  for (const auto& [name, weight] : all)
    if ((drawn -= weight) < 0) return name;
  return "collect";
}

// Gives the coins their amounts and, in a series, carries the sack from spin to spin in deal.kept.
// A base spin with too few coins leaves early and writes no "credits", which is how Wins knows
// that there is no series.
void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<std::string> texts(window.size());
  Cents landed = 0, sack = deal.free ? deal.kept["sack"].Int() : 0;
  int coins = 0;
  for (size_t cell = 0; cell < window.size(); ++cell) {
    if (window[cell] != coin) continue;
    Cents pays = HoldAndWin::Of("zoravel").Draw(deal.dice, deal.bet).pays;
    // The amount in hundredths of the bet: 250 cents at a bet of 100 cents read "250".
    texts[cell] = std::to_string(pays * 100 / deal.bet);
    landed += pays;
    ++coins;
  }
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("reels", deal.spin.strips).Set("windowmisc", texts);
  bool begins = !deal.free && coins >= deal.data["scatter"]["need"].Int();
  if (!deal.free && !begins) return;
  // The coins of this spin go into the sack before the safe is opened, so a "collect" pays them
  // too.
  sack += landed;
  // The sack of the spin that begins the series becomes the amount that a "reset" returns to.
  if (begins) deal.kept = Json::Object({{"start", sack}, {"paid", false}, {"spins", 0}});
  // The beginning spin counts as well. With a limit of 10 it is number 1, a safe that lands on
  // number 10 ends the series, and on number 11 a safe is put into the window if the series still
  // runs.
  deal.kept.Set("spins", deal.kept["spins"].Int() + 1);
  // He wakes in the end.
  if (deal.free && deal.kept["spins"].Int() > deal.data["safe"]["spins"].Int()) window[lastReel] = safe;
  // Only the last reel is searched, cells 4, 9, 14 and so on; if it holds no safe, the index runs
  // past the window.
  size_t at = lastReel;
  while (at < window.size() && window[at] != safe) at += width;
  if (deal.free && at < window.size()) {
    std::string inside = Inside(deal, sack);
    deal.output.Set("activator", inside);
    if (inside == "collect") {
      // Paying doesn't empty the sack: it stays as it is, and a later "collect" pays it again with
      // what was added since.
      deal.spin.bonusWin += sack;
      deal.kept.Set("paid", true);
    }
    if (inside == "reset") sack = deal.kept["start"].Int();
  }
  deal.kept.Set("sack", sack);
  deal.output.Set("credits", MoneyText(sack)).Set("reset_val", deal.kept["start"].Int() * 100 / deal.bet);
}

// Must run after Window, whose "credits" and "activator" it reads from the output.
void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  deal.output.Set("spin_line_win", MoneyText(spin.LineSum()));
  if (!deal.output.Has("credits")) return;
  // Free spins are granted one at a time: each spin of the series grants the next one until the
  // safe says "end".
  spin.freeSpins = deal.output["activator"].Text() == "end" ? 0 : 1;  // the next; nobody knows how many follow
  if (deal.free) return;
  std::vector<int> cells = CellsOf(spin.window, coin);
  deal.output.Set("special", Json::Object({{"symb", coin}, {"deg", cells.size()}, {"pos", cells}}));
}

const bool dealt = Dealer::Add("zoravel", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
