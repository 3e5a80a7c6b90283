// Quimbly: whoever wins sends a light round the ring; on a symbol that has won it brings more of them.
#include "engine/data/Assets.h"
#include "engine/data/Field.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// Sends a light round a ring of symbols after a winning spin, and counts lines a second time if it
// stops on a symbol that won. Wins writes the first window, picks where the light stops and calls
// Strike for a lit place. Strike works on a copy of the window, adds the symbol to it and pays the
// new lines of that symbol as a bonus. The spin's own window and lines stay as they were, which
// lets the two windows be compared.
constexpr int reels = 5, cells = 15, mostHolders = 5;

using Lines = std::vector<LineSlot::Spin::LineWin>;

const Json& Tables() {
  static const Json tables = engine::ReadDataFile("slots/lines.json").value_or(Json());
  return tables;
}

// Built once, from the game passed in the first call; later arguments have no effect.
const LineSlot& Slot(const Json& game) {
  static const LineSlot slot(game, engine::ReadDataFile("games/quimbly/strips.json").value_or(Json()), Tables());
  return slot;
}

// Each with its place on every reel, also on those behind the win.
Json Write(const Deal& deal, const Lines& lines) {
  Json list = Json::List();
  for (const auto& line : lines) {
    std::vector<int> places;
    // Here line.line is used as the index itself. "TMBMT" gives cells 0, 6, 12, 8 and 4.
    for (char row : Tables()[deal.data["lines"]["table"].Text()][size_t(line.line)].Text())
      places.push_back((row == 'T' ? 0 : row == 'M' ? 1 : 2) * reels + int(places.size()));
    list.Add(Json::Object({{"line", places},
                           {"winning_symbol", line.symbol},
                           {"combination_degree", line.cells},
                           {"win", MoneyText(line.win)}}));
  }
  return list;
}

// What won, each place once.
std::vector<int> Cells(const Lines& lines, int symbol = -1) {
  // The set drops places shared by several lines and puts the rest in order. A negative symbol
  // takes the lines of all symbols.
  std::set<int> all;
  for (const auto& line : lines)
    if (symbol < 0 || line.symbol == symbol) all.insert(line.places.begin(), line.places.end());
  return {all.begin(), all.end()};
}

Cents Sum(const Lines& lines) {
  Cents sum = 0;
  for (const auto& line : lines) sum += line.win;
  return sum;
}

// Two symbols for each holder that fills, onto places that have another one.
void Strike(Deal& deal, int symbol) {
  // May hold places with another symbol that helped the line win; these are kept from being
  // covered.
  std::vector<int> stay = Cells(deal.spin.lines, symbol);
  std::vector<int> others;
  LineSlot::Spin after;
  after.window = deal.spin.window;
  for (int cell = 0; cell < cells; ++cell)
    if (after.window[size_t(cell)] != symbol && !std::ranges::count(stay, cell)) others.push_back(cell);
  // Two holders at least, and a further one with a chance of 0.55 each time, up to five.
  int holders = 2;
  while (holders < mostHolders && deal.dice.Chance(0.55)) ++holders;
  Json additions = Json::List();
  // The cell is taken from the list once it is used, so no place is hit twice; the loop ends early
  // if none is left.
  for (int from = 0; from < 2 * holders && !others.empty(); ++from) {
    auto to = others.begin() + deal.dice.Next(int(others.size()));
    additions.Add(Json::Object({{"from", from}, {"to", *to}}));
    after.window[size_t(*to)] = symbol;
    others.erase(to);
  }
  Slot(deal.data).Count(after, deal.bet);
  // Lines of other symbols were paid with the first window and don't count again.
  std::erase_if(after.lines, [=](const auto& line) { return line.symbol != symbol; });
  std::vector<int> won = Cells(after.lines), lit;
  // The winning places that already had their symbol before the additions.
  for (int cell : won)
    if (deal.spin.window[size_t(cell)] == after.window[size_t(cell)]) lit.push_back(cell);
  deal.spin.bonusWin += Sum(after.lines);
  deal.output.Set("secondary_winning_symbol", symbol)
      .Set("secondary_additional_symbol_containters_count", holders)
      .Set("fast_additions", holders > 3)
      .Set("additions", std::move(additions))
      .Set("secondary_window_afterstop_glowing_positions", stay)
      .Set("secondary_window_secondary_glowing_positions", lit)
      .Set("secondary_window_tertiary_glowing_positions", won)
      .Set("secondary_winning_lines", Write(deal, after.lines))
      .Set("secondary_win", MoneyText(Sum(after.lines)));
}

void Wins(Deal& deal) {
  const std::vector<int>& window = deal.spin.window;
  deal.output.Set("initial_window", RowsOf(window, reels))
      .Set("initial_winning_lines", Write(deal, deal.spin.lines))
      .Set("initial_win", MoneyText(Sum(deal.spin.lines)));
  // Without a win the light doesn't start, and the output has just the first window.
  if (deal.spin.lines.empty()) return;

  auto ring = engine::ReadValue<std::vector<int>>(deal.data["ring"]);
  std::vector<int> lit, dark;
  for (int place = 0; place < int(ring.size()); ++place)
    (std::ranges::any_of(deal.spin.lines, [&](const auto& line) { return line.symbol == ring[size_t(place)]; }) ? lit
                                                                                                                : dark)
        .push_back(place);
  // Decided before the place is, so the chance doesn't depend on how many places are lit.
  bool strikes = !lit.empty() && deal.dice.Chance(deal.data["strike"].Double());
  const std::vector<int>& ends = strikes ? lit : dark;
  // Positions go on counting past the end of the ring. With 20 places, a start at 5 and an end at
  // 7, stop grows from 27 to 67: the light runs at least 40 steps before it slows for the last 10.
  int length = int(ring.size()), first = deal.dice.Next(length), stop = deal.dice.Pick(ends) + length;
  while (stop - 10 < first + 40) stop += length;
  deal.output.Set("secondary_window_initial_glowing_positions", Cells(deal.spin.lines))
      .Set("secondary_outer_glowing_positions", lit)
      .Set("secondary_cursor_initial_position", first)
      .Set("secondary_cursor_slow_start_position", stop - 10)
      .Set("secondary_cursor_stop_position", stop);
  // The remainder leads back to the place on the ring: 67 of 20 is 7.
  if (strikes) Strike(deal, ring[size_t(stop % length)]);
}

const bool dealt = Dealer::Add("quimbly", {.wins = Wins});

}  // namespace
}  // namespace standin
