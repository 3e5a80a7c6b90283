// Travessin: a prize over each reel, which a key on the reel opens. Wilds change the window before its lines are
// counted, a multiplier counts for all that the spin has won.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Open draws a prize for each of the four reels, marks those with a key as active and carries out
// the wilds at once, writing each such change into a log. Cash, multipliers and free spins wait in
// deal.output until Count reads them back, after the lines are known. Open replaces the whole
// output, so it must run before anything else is set there. The free spins left are carried from
// spin to spin in deal.kept.
constexpr int wild = 9, key = 10, reels = 4, cells = 12, seldomSpins = 3;
// The entry is made before the symbol is written, since symbol refers to the cell itself and the
// old value would be gone.
void Change(Deal& deal, Json& changes, int cell, int to) {
  int& symbol = deal.spin.window[size_t(cell)];
  changes.Add(Json::Object(
      {{"type", "change_symbol"}, {"position", cell}, {"previous_symbol", symbol}, {"current_symbol", to}}));
  symbol = to;
}

void Open(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  deal.output = Json::Object({{"initial_game_field", window}});
  Json positions = Json::Object(), active = Json::List(), changes = Json::List();
  for (int reel = 0; reel < reels; ++reel) {
    std::string type = DrawName(deal.dice, deal.data["doors"]["types"]);
    int value = DrawWeighted(deal.dice, deal.data["doors"][type]);
    bool isWon = false;
    for (int cell = reel; cell < cells; cell += reels) isWon |= window[size_t(cell)] == key;
    // In free spins a won door gives 3 more, whatever was drawn; a door that stays shut still
    // shows its drawn value.
    if (isWon && type == "free_spins" && deal.free) value = seldomSpins;
    positions.Set(
        std::to_string(reel),
        Json::Object({{"type", type}, {"value", type == "cash" ? MoneyNumber(value * deal.bet) : Json(value)}}));
    if (!isWon) continue;
    active.Add(reel);
    // Keys are spared, or a wild could cover the key of a reel that has not been looked at yet.
    auto isFree = [](int symbol) { return symbol != wild && symbol != key; };
    // The search below goes on from the drawn cell and wraps from 11 to 0. It ends because this
    // condition has found a free cell first.
    for (int left = type == "wild_symbols" ? value : 0; left > 0 && std::ranges::any_of(window, isFree); --left) {
      int cell = deal.dice.Next(cells);
      while (!isFree(window[size_t(cell)])) cell = (cell + 1) % cells;
      Change(deal, changes, cell, wild);
    }
  }
  // In free spins a picture sometimes grows over its reel.
  if (int cell = deal.dice.Next(cells); deal.free && window[size_t(cell)] <= 4 && active.Size() == 0)
    for (int other = cell % reels; other < cells; other += reels)
      if (window[size_t(other)] != window[size_t(cell)]) Change(deal, changes, other, window[size_t(cell)]);
  // Keys count as wilds on the lines, but they may turn only now that the doors have been settled.
  std::ranges::replace(window, key, wild);
  deal.output.Set("game_field", window);
  deal.output.Set("field_manipulations", std::move(changes));
  deal.output.Set("special_games", Json::List({Json::Object({{"name", "flat_jackpot"},
                                                             {"type", "outer_frame"},
                                                             {"positions", std::move(positions)},
                                                             {"active_fields", std::move(active)}})}));
}

void Count(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win(), cash = 0, times = 0;
  Json combinations = Json::List();
  for (const auto& one : spin.lines) {
    Json win = Json::Object({{"symbol", one.symbol}, {"count", one.cells}, {"win", MoneyText(one.win)}});
    if (one.line > 0) win.Set("line", one.line);
    combinations.Add(std::move(win));
  }
  const Json game = deal.output["special_games"][0];
  for (const Json& reel : game["active_fields"].Items()) {
    const Json& prize = game["positions"][reel.Text()];
    if (prize["type"].Text() == "cash") cash += ReadCents(prize["value"]);
    // Multipliers add up: 2 and 3 make 5, not 6. With lines of 100 and cash of 50 that gives 750,
    // of which 650 is bonus.
    if (prize["type"].Text() == "multiplier") times += prize["value"].Int();
    if (prize["type"].Text() == "free_spins") spin.freeSpins += int(prize["value"].Int());
  }
  Cents all = (lines + cash) * std::max(1ll, times);
  spin.bonusWin += all - lines;
  // This spin uses one up before new ones are added: 4 left and a prize of 3 make 6.
  int left = (deal.free ? int(deal.kept["left"].Int()) - 1 : 0) + spin.freeSpins;
  deal.kept.Set("left", left);
  deal.output.Set("win_combinations", std::move(combinations))
      .Set("base_game_win", MoneyText(lines))
      .Set("cash_win", MoneyText(cash))
      .Set("result_win", MoneyText(all));
  deal.output.Set("freespins_awarded", spin.freeSpins).Set("freespins_left", left);
}

const bool dealt = Dealer::Add("travessin", {.window = Open, .wins = Count});

}  // namespace
}  // namespace standin
