// Travessin: a prize over each reel, which a key on the reel opens. Wilds change the window before its lines are
// counted, a multiplier counts for all that the spin has won.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int wild = 9, key = 10, reels = 4, cells = 12, seldomSpins = 3;
constexpr const char* types[] = {"cash", "multiplier", "free_spins", "wild_symbols"};

struct Choice {
  int value, weight;
};
const std::vector<Choice> kinds = {{0, 30}, {1, 45}, {2, 3}, {3, 22}};
const std::vector<Choice> values[] = {{{1, 790}, {2, 130}, {5, 60}, {10, 17}, {50, 3}},
                                      {{2, 78}, {3, 18}, {5, 4}},
                                      {{5, 45}, {8, 40}, {10, 15}},
                                      {{1, 55}, {2, 33}, {3, 12}}};

int Pick(engine::Random& dice, const std::vector<Choice>& table) {
  int sum = 0;
  for (const Choice& one : table) sum += one.weight;
  int drawn = dice.Next(sum);
  for (const Choice& one : table)
    if ((drawn -= one.weight) < 0) return one.value;
  return 0;
}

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
    int kind = Pick(deal.dice, kinds), value = Pick(deal.dice, values[kind]);
    bool isWon = false;
    for (int cell = reel; cell < cells; cell += reels) isWon |= window[size_t(cell)] == key;
    if (isWon && kind == 2 && deal.free) value = seldomSpins;
    positions.Set(
        std::to_string(reel),
        Json::Object({{"type", types[kind]}, {"value", kind == 0 ? MoneyNumber(value * deal.bet) : Json(value)}}));
    if (!isWon) continue;
    active.Add(reel);
    auto isFree = [](int symbol) { return symbol != wild && symbol != key; };
    for (int left = kind == 3 ? value : 0; left > 0 && std::ranges::any_of(window, isFree); --left) {
      int cell = deal.dice.Next(cells);
      while (!isFree(window[size_t(cell)])) cell = (cell + 1) % cells;
      Change(deal, changes, cell, wild);
    }
  }
  // In free spins a picture sometimes grows over its reel.
  if (int cell = deal.dice.Next(cells); deal.free && window[size_t(cell)] <= 4 && active.Size() == 0)
    for (int other = cell % reels; other < cells; other += reels)
      if (window[size_t(other)] != window[size_t(cell)]) Change(deal, changes, other, window[size_t(cell)]);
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
    if (prize["type"].Text() == types[0]) cash += ReadCents(prize["value"]);
    if (prize["type"].Text() == types[1]) times += prize["value"].Int();
    if (prize["type"].Text() == types[2]) spin.freeSpins += int(prize["value"].Int());
  }
  Cents all = (lines + cash) * std::max(1ll, times);
  spin.bonusWin += all - lines;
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
