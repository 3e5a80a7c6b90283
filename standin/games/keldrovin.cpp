// Keldrovin: wilds freeze during free spins, some with a multiplier; three at once open a field where they stay too.
#include <cstdlib>

#include "engine/data/Assets.h"
#include "engine/data/Field.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// Cells run row by row, cell = row * width + reel, so steps of width from cell 0 stay on the first
// reel.
constexpr int wild = 0, width = 5, fieldRows = 4, turns = 3;
using Window = std::vector<int>;

std::vector<int> Wilds(const Window& window) { return CellsOf(window, wild); }

// ---- free spins

void Freeze(Deal& deal) {
  deal.output = Json::Object({{"game_mode", deal.free ? "FG" : "BG"}});
  if (!deal.free) return;
  Window& window = deal.spin.window;
  // A reference into kept, so marks last from one free spin to the next. An empty text means that
  // the cell is not frozen.
  Json& marks = deal.kept.At("marks");
  while (marks.Size() < window.size()) marks.Add("");
  for (size_t cell = 0; cell < window.size(); ++cell) {
    Json& mark = marks.Items()[cell];
    // A frozen cell keeps its first mark. "1" is a wild without a multiplier, since Multiply
    // passes over marks below 2.
    if (window[cell] == wild && mark.Text().empty())
      mark = deal.dice.Next(2) ? "1" : std::to_string(deal.dice.Next(2, 4));
    if (!mark.Text().empty()) window[cell] = wild;
  }
  deal.output.Set("watermarks", marks).Set("wild_poses", Wilds(window)).Set("wild_count", Wilds(window).size());
}

// Marks on a line add up: "2", "1" and "3" make 5, so a win of 100 becomes 500. A line without any
// keeps its win through max(1, 0).
void Multiply(Deal& deal) {
  for (auto& line : deal.spin.lines) {
    int times = 0;
    for (int cell : line.places)
      if (int mark = std::atoi(deal.kept["marks"][cell].Text().c_str()); mark > 1) times += mark;
    line.win *= std::max(1, times);
  }
}

// ---- the field

Window Turn(engine::Random& dice) {
  static const Json strips =
      engine::ReadDataFile("games/keldrovin/strips.json").value_or(Json())["BG_Respin_FG_After_Retrigger"];
  Window window(width * fieldRows);
  // Each reel stops by itself and wraps at the strip's end: with 30 symbols and stop 28 the rows
  // show 28, 29, 0, 1.
  for (int reel = 0; reel < width; ++reel)
    for (int row = 0, stop = dice.Next(int(strips[reel].Size())); row < fieldRows; ++row)
      window[size_t(row * width + reel)] = int(strips[reel][(stop + row) % int(strips[reel].Size())].Int());
  return window;
}

void OpenField(Deal& deal) {
  std::vector<int> frozen = Wilds(deal.spin.window);
  if (deal.free || frozen.size() < 3) return;
  deal.output.Set(
      "respin_special",
      Json::Object({{"symb", wild}, {"deg", frozen.size()}, {"pos", frozen}, {"respins_triggered", turns}}));
  // The spin's window covers the front of the drawn one; cells beyond its size keep what was
  // drawn.
  Window first = Turn(deal.dice), field = first;
  std::ranges::copy(deal.spin.window, first.begin());
  Json respins = Json::List();
  // A turn costs one of the three only when it brings no new wild. As frozen only grows, the loop
  // must end.
  for (int left = turns; left > 0;) {
    field = Turn(deal.dice);
    for (int cell = 0; cell < int(field.size()); cell += width) field[size_t(cell)] = first[size_t(cell)];
    // Has to come before Wilds(field), so that now includes each earlier wild and the difference
    // leaves just the new ones.
    for (int cell : frozen) field[size_t(cell)] = wild;
    std::vector<int> now = Wilds(field), fresh;
    std::ranges::set_difference(now, frozen, std::back_inserter(fresh));
    frozen = now;
    left -= fresh.empty();
    respins.Add(Json::Object({{"window", field}, {"respins_left", left}, {"new_wild_poses", fresh}}));
  }
  Window last = Turn(deal.dice);
  // The first reel stood still during the respins and gets its new symbols here, before the lines
  // are counted.
  for (int cell = 0; cell < int(field.size()); cell += width) field[size_t(cell)] = last[size_t(cell)];
  LineSlot::Spin end;
  end.window.assign(field.begin(), field.begin() + std::ssize(deal.spin.window));
  LineSlot::Of("keldrovin").Count(end, deal.bet);
  deal.spin.bonusWin = end.Win();
  deal.output.Set("respins", std::move(respins)).Set("window_after_respins", field);
  deal.output.Set("respin_line_wins", end.Lines()).Set("respin_sum_line_win", MoneyText(end.Win()));
}

// Multiply changes the line wins, so it goes before they are told; OpenField sets bonusWin after
// that.
void Pay(Deal& deal) {
  if (deal.free) Multiply(deal);
  LineSlot::Spin& spin = deal.spin;
  deal.output.Set("spin_line_win", MoneyText(spin.Win()));
  if (!spin.scatters.empty())
    deal.output.Set("special", Json::Object({{"symb", spin.window[size_t(spin.scatters[0])]},
                                             {"deg", spin.scatters.size()},
                                             {"pos", spin.scatters},
                                             {"fs_triggered", spin.freeSpins},
                                             {"scatter_win", "0.00"}}));
  OpenField(deal);
}

const bool dealt = Dealer::Add("keldrovin", {.window = Freeze, .wins = Pay});

}  // namespace
}  // namespace standin
