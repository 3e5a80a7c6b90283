// Jarvossin: in free spins sheep are golden and stand for everything. Six burners begin respins on a board of six rows,
// whose upper three open as burners come.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// above is the number of cells in the three upper rows, 3 times 5. A cell of the spin's window
// lies 15 higher on the respin board, so cell 2 there is cell 17 here.
constexpr int width = 5, above = 15, wild = 0, sheep = 1, burner = 11, clouds = 3;

// Takes a vector as well as a set, since the callers hold their cells in both.
Json Cells(const auto& cells) {
  Json list = Json::List();
  for (int cell : cells) list.Add(cell);
  return list;
}

// They are sent as they were drawn, and turn on the reels.
void Gild(Deal& deal) {
  if (!deal.free) return;
  deal.output.Set("window", deal.spin.window);
  std::ranges::replace(deal.spin.window, sheep, wild);
}

// The board comes by value because it grows here. active holds the burners that count so far, and
// start remembers the first ones for the report.
void Respin(Deal& deal, HoldAndWin::Board board) {
  const HoldAndWin& rules = HoldAndWin::Of("jarvossin");
  std::set<int> active, start;
  for (const auto& [cell, prize] : board) active.insert(cell);
  start = active;
  size_t isOpen = 0;
  const Json& levels = deal.data["levels"];
  Json respins = Json::List();
  for (int left = rules.Spins(); left > 0;) {
    std::vector<int> fresh, counting;
    // Burners may also land in rows that are still closed. They stay on the board with their prize
    // but do not count until their row opens.
    for (int cell = 0; cell < rules.Cells(); ++cell)
      if (!board.contains(cell) && deal.dice.NextDouble() < deal.data["respins"]["chance"].Double()) {
        board[cell] = rules.Draw(deal.dice, deal.bet);
        fresh.push_back(cell);
      }
    // Rows open from the bottom up: with one open, cells from 10 count, with two, cells from 5.
    // The insert succeeds once for a cell, so counting lists each burner in the step in which it
    // begins to count.
    auto count = [&] {
      for (const auto& [cell, prize] : board)
        if (cell >= above - int(isOpen) * width && active.insert(cell).second) counting.push_back(cell);
    };
    count();
    // An opened row can wake waiting burners, which may be enough for the next level, so the count
    // is made again after each opening. The test against clouds comes first and keeps the index
    // inside the levels.
    while (isOpen < clouds && int(active.size()) >= levels[isOpen].Int()) {
      ++isOpen;
      count();
    }
    // A full board ends the round. Otherwise the respins start over only if a burner began to
    // count; one that landed in a closed row does not save the respin.
    left = int(board.size()) == rules.Cells() ? 0 : counting.empty() ? left - 1 : rules.Spins();
    std::vector<int> all;
    for (const auto& [cell, prize] : board) all.push_back(cell);
    respins.Add(Json::Object({{"windowmisc", rules.Texts(board, &HoldAndWin::Prize::Text)},
                              {"respins_left", left},
                              {"new_active_prizes", Cells(counting)},
                              {"active_prizes", Cells(active)},
                              {"new_prize_symbols", Cells(fresh)},
                              {"prize_symbols", Cells(all)}}));
  }
  // Burners still behind a closed row at the end pay nothing.
  Cents sum = 0;
  for (int cell : active) sum += board[cell].pays;
  deal.spin.bonusWin += sum;
  std::vector<int> pos;
  // Back to the numbering of the spin's own window, for the places before the board grew.
  for (int cell : start) pos.push_back(cell - above);
  deal.output.Set("special_respins", Json::Object({{"symb", burner},
                                                   {"deg", start.size()},
                                                   {"pos", Cells(pos)},
                                                   {"respins_triggered", rules.Spins()},
                                                   {"pos_after_expand", Cells(start)}}));
  deal.output.Set("respins", std::move(respins)).Set("sum_credits", MoneyText(sum));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  const HoldAndWin& rules = HoldAndWin::Of("jarvossin");
  Cents lines = spin.LineSum();
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("spin_line_win", MoneyText(lines))
      .Set("sum_credits", "0.00");
  // Two are enough there.
  if (deal.free && spin.scatters.size() == 2) spin.freeSpins = int(deal.data["scatter"]["more"].Int());
  // fs_triggered is read after the line above, so it includes free spins won with just two
  // scatters.
  if (!spin.scatters.empty())
    deal.output.Set("special", Json::Object({{"symb", spin.window[size_t(spin.scatters[0])]},
                                             {"deg", spin.scatters.size()},
                                             {"pos", spin.scatters},
                                             {"fs_triggered", spin.freeSpins},
                                             {"scatter_win", MoneyText(spin.scatterWin)}}));
  HoldAndWin::Board board = rules.Label(deal.dice, spin.window, deal.bet);
  Json texts = Json::List(), all = rules.Texts(board, &HoldAndWin::Prize::Text);
  // The board has six rows but the spin shows the lower three, so the texts of the first 15 cells
  // are left out.
  for (size_t cell = size_t(above); cell < all.Items().size(); ++cell) texts.Add(all[cell]);
  deal.output.Set("windowmisc", std::move(texts));
  // Last, because Respin overwrites the sum_credits of 0.00 set above and takes the board over.
  if (rules.Begins(board)) Respin(deal, std::move(board));
}

const bool dealt = Dealer::Add("jarvossin", {.window = Gild, .wins = Wins});

}  // namespace
}  // namespace standin
