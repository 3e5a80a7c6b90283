// Korvathel: three eggs bring free spins with a symbol that covers its reels. The covered ones gather on the left. Eggs
// in free spins may bring the next, dearer symbol.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int egg = 10, reels = 5, rows = 3;

// With only at 0 every line is listed. Wins are added to sum, so the caller has to start it at a
// known value.
Json Combinations(const std::vector<LineSlot::Spin::LineWin>& lines, int only, Cents& sum) {
  Json all = Json::List();
  for (const auto& one : lines) {
    if (only && one.symbol != only) continue;
    sum += one.win;
    all.Add(Json::Object({{"symbol", one.symbol}, {"win_positions", one.places}, {"win", MoneyText(one.win)}}));
  }
  return all;
}

// Who has bought free spins gets his three eggs, each on a reel of its own.
void Window(Deal& deal) {
  if (deal.input.Int(1) != 2 || deal.free) return;
  // Eggs already dealt become 9 first, so that exactly three remain after the next loop, on reels
  // 0, 2 and 4.
  for (int reel = 0; reel < reels; ++reel)
    for (int row = 0; row < rows; ++row)
      if (int& cell = deal.spin.window[size_t(row * reels + reel)]; cell == egg) cell = 9;
  for (int reel : {0, 2, 4}) deal.spin.window[size_t(deal.dice.Next(rows) * reels + reel)] = egg;
}

// What the symbol does to a window, and what it wins by that.
Cents Cover(Deal& deal, int symbol) {
  // A copy is changed here; the dealt window stays as it is, and Wins still counts eggs in it
  // afterwards.
  std::vector<int> window = deal.spin.window;
  // Filled reel by reel, hence ascending, and a look at the last entry is enough to keep a reel
  // from being listed twice.
  std::vector<int> covered;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = 0; row < rows; ++row)
      if (window[size_t(row * reels + reel)] == symbol && (covered.empty() || covered.back() != reel))
        covered.push_back(reel);
  // Symbols below 5 need two reels, the others three. With fewer, the output stays as Wins has
  // prepared it.
  if (int(covered.size()) < (symbol < 5 ? 2 : 3)) return 0;
  Json changes = Json::List();
  for (int reel : covered)
    for (int cell = reel; cell < reels * rows; cell += reels) {
      // The old symbol is told before it is overwritten; cells that already show the symbol cause
      // no change entry.
      int& at = window[size_t(cell)];
      if (at != symbol)
        changes.Add(Json::Object(
            {{"type", "change_symbol"}, {"position", cell}, {"previous_symbol", at}, {"current_symbol", symbol}}));
      at = symbol;
    }
  // Reels ascend, so from is at least to, and a swap moves neither a reel already placed nor one
  // still to come. Covered reels 1 and 3 go to 0 and 1: first 1 with 0, then 3 with 1.
  for (int to = 0; to < int(covered.size()); ++to) {
    int from = covered[size_t(to)];
    if (from == to) continue;
    changes.Add(Json::Object({{"type", "swap_columns"}, {"previous_column_id", from}, {"current_column_id", to}}));
    for (int row = 0; row < rows; ++row)
      std::swap(window[size_t(row * reels + from)], window[size_t(row * reels + to)]);
  }
  LineSlot::Spin after;
  after.window = window;
  LineSlot::Of("korvathel").Count(after, deal.bet);
  Cents win = 0;
  // Counting covers the whole changed window, but just the lines of the covering symbol are listed
  // and added to win.
  deal.output.Set("win_combinations", Combinations(after.lines, symbol, win));
  deal.output.Set("field_manipulations", std::move(changes));
  deal.output.Set("game_field", window);
  return win;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = 0;
  Json early = Combinations(spin.lines, 0, lines);
  // The free spin being played is taken off at once; new ones are added at the end. With 5 kept
  // and 3 won, 7 are left.
  int left = deal.free ? int(deal.kept["left"].Int()) - 1 : 0;
  deal.output = Json::Object({{"initial_game_field", spin.window},
                              {"game_field", spin.window},
                              {"field_manipulations", Json::List()},
                              {"base_bet", MoneyNumber(deal.bet)}});
  if (deal.free) {
    int symbol = int(deal.kept["symbol"].Int());
    deal.output.Set("win_combinations_before_expand", std::move(early));
    // An empty list for the case that Cover returns early; otherwise Cover replaces it.
    deal.output.Set("win_combinations", Json::List());
    spin.bonusWin += Cover(deal, symbol);
    int eggs = int(std::ranges::count(spin.window, egg));
    // One egg succeeds 2 times in 5, two eggs 3 in 5, and four or more for certain. Symbol 1 can't
    // rise further.
    bool rises = symbol > 1 && eggs > 0 && deal.dice.Next(5) < eggs + 1;
    deal.output.Set("symbol_to_expand", symbol);
    deal.output.Set("upgrade_success", rises);
    deal.output.Set("next_symbol_to_expand", rises ? symbol - 1 : 0);
    deal.output.Set("freespins_additional", spin.freeSpins);
    deal.output.Set("retrigger_activator_pay", MoneyText(spin.scatterWin));
    // Stored after Cover has run, so the new symbol works from the next free spin on.
    if (rises) deal.kept.Set("symbol", symbol - 1);
  } else {
    deal.output.Set("win_combinations", std::move(early));
    if (spin.freeSpins > 0) {
      // Draws a symbol from 4 to 9. It has to be in kept before the activation info below reads
      // it.
      deal.kept.Set("symbol", 4 + deal.dice.Next(6));
      deal.output.Set("fs_activation_info", Json::Object({{"symbol", egg},
                                                          {"bonus_game_type", "freespins"},
                                                          {"start_amount_of_freespins", spin.freeSpins},
                                                          {"activator_positions", spin.scatters},
                                                          {"symbol_to_expand", deal.kept["symbol"]},
                                                          {"game_field", spin.window},
                                                          {"activator_pay", MoneyText(spin.scatterWin)}}));
    }
  }
  left += spin.freeSpins;
  deal.kept.Set("left", left);
  deal.output.Set("freespins_left", left);
}

const bool dealt = Dealer::Add("korvathel", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
