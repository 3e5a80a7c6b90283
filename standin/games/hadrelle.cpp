// Hadrelle: six lumps of sugar begin respins. In free spins the three middle reels are one, and so is what lies there.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

// Prepares the window, labels the sugar and plays respins where they begin. In free spins Grow
// first makes the cells of the three middle reels equal to cell 7, and Sugar and Wins then take
// that one cell as the word for the whole giant. Wins calls Sugar for the prizes and passes its
// board on to Respins, which adds the round's win to bonusWin. HoldAndWin holds the rules for
// labels, draws and rounds.
constexpr int basket = 10, sugar = 11, width = 5, middle = 7, moreSpins = 3;
const std::vector<int> fillers = {1, 2, 3, 4, 5, 6, 7, 8};

bool IsGiant(int cell) { return cell % width > 0 && cell % width < width - 1; }
const HoldAndWin& Rules() { return HoldAndWin::Of("hadrelle"); }
std::string Write(const HoldAndWin::Prize& prize) { return prize.name; }

void Grow(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  // Cell 7 is itself in the giant and is copied onto itself, so the order of cells doesn't matter.
  for (int cell = 0; deal.free && cell < int(window.size()); ++cell)
    if (IsGiant(cell)) window[size_t(cell)] = window[size_t(middle)];
  deal.output.Set("bg_type", deal.dice.Next(4) ? "Bg0" : "Bg1");
}

Board Sugar(Deal& deal) {
  Board board = Rules().Label(deal.dice, deal.spin.window, deal.bet);
  if (!deal.free || !board.contains(middle)) return board;
  // The giant says it once.
  for (auto& [cell, prize] : board)
    if (IsGiant(cell) && cell != middle) prize = {};
  HoldAndWin::Prize& giant = board[middle];
  // The giant keeps the best of its label and eight more draws; an equal draw changes nothing.
  for (int i = 0; i < 8; ++i)  // and is worth its size
    if (HoldAndWin::Prize other = Rules().Draw(deal.dice, deal.bet); other.pays > giant.pays) giant = other;
  return board;
}

Json Respins(Deal& deal, const Board& start) {
  HoldAndWin::Round round = Rules().Play(deal.dice, start, deal.bet);
  Json steps = Json::List();
  // Points to the board one step earlier, at first the start. It later points into round.respins,
  // so the loop has to go by reference: a copy would be gone by the next step.
  const Board* before = &start;
  for (const auto& one : round.respins) {
    Json fresh = Json::List();
    // A cell is new if the step before didn't hold it.
    for (const auto& [cell, prize] : one.board)
      if (!before->contains(cell)) fresh.Add(cell);
    steps.Add(Json::Object({{"window", Rules().Window(deal.dice, one.board, fillers)},
                            {"windowmisc", Rules().Texts(one.board, Write)},
                            {"new_prize_symbols", std::move(fresh)},
                            {"non_prize_symbols", one.turning},
                            {"respins_left", one.left}}));
    before = &one.board;
  }
  deal.spin.bonusWin += round.win;
  return Json::Object(
      {{"respin_total_win", MoneyText(round.win)}, {"respins", std::move(steps)}, {"grand", MoneyText(round.grand)}});
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json special = Json::List();
  if (deal.free) {  // there a basket lies on the giant only
    // Cell 7 alone decides, however many cells show the basket; otherwise nine cells of one giant
    // would count as nine.
    spin.freeSpins = spin.window[size_t(middle)] == basket ? moreSpins : 0;
    spin.scatters.clear();
    // With free spins won, all cells of the giant are listed as scatters; without them the list
    // stays empty.
    for (int cell = 0; spin.freeSpins > 0 && cell < int(spin.window.size()); ++cell)
      if (IsGiant(cell)) spin.scatters.push_back(cell);
  }
  if (spin.freeSpins > 0)
    special.Add(Json::Object({{"symb", basket},
                              {"deg", spin.scatters.size()},
                              {"win", 0},
                              {"fs_win", spin.freeSpins},
                              {"respin_win", 0},
                              {"pos", spin.scatters}}));
  Board board = Sugar(deal);
  deal.output.Set("windowmisc", Rules().Texts(board, Write));
  // In free spins sugar on the giant is enough, and sugar only on the outer reels begins nothing.
  // In other spins the rules decide.
  bool begins = deal.free ? board.contains(middle) : Rules().Begins(board);
  if (begins) {
    Json cells = Json::List();
    // Taken from the board before the respins, so only the cells that began them are listed.
    for (const auto& [cell, prize] : board) cells.Add(cell);
    special.Add(Json::Object({{"symb", sugar},
                              {"deg", board.size()},
                              {"win", 0},
                              {"fs_win", 0},
                              {"respin_win", Rules().Spins()},
                              {"pos", std::move(cells)}}));
    deal.output.Set("respins", Respins(deal, board));
  }
  // Written in every spin, with 0 where no respins begin.
  deal.output.Set("respins_left", begins ? Rules().Spins() : 0);
  if (special.Size() > 0) deal.output.Set("special", std::move(special));
}

const bool dealt = Dealer::Add("hadrelle", {.window = Grow, .wins = Wins});

}  // namespace
}  // namespace standin
