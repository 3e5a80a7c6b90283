/*
 * Deals games in which paired wilds multiply and enough prizes start a round of respins. Multiply
 * runs before the wins are counted and leaves its factors in `spin.times`; Wins runs after that,
 * labels the prizes and calls Respin if they suffice. Respin lets the prizes fall, draws new ones
 * until its spins run out or its reels are full, writes down each stage for the client and adds
 * the sum to `spin.bonusWin`.
 */
#include "standin/FallingPrizes.h"

#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Prize = HoldAndWin::Prize;
using Board = HoldAndWin::Board;

// Cells are numbered row by row, so cell % reels is the reel and cell + reels the next cell of the
// same reel: 7 is on reel 2, and so is 12.
constexpr int reels = 5, rows = 4, cells = reels * rows, wild = 0, empty = 13;

std::string Write(const Prize& prize) { return prize.name; }

Json Window(const Board& board) {
  Json window = Json::List();
  // Whatever else stood in the window is left out: during respins a cell either holds a prize or
  // is empty.
  for (int cell = 0; cell < cells; ++cell) window.Add(board.contains(cell) ? 11 : empty);
  return window;
}

Json Keys(const Board& board) {
  Json keys = Json::List();
  for (const auto& [cell, prize] : board) keys.Add(cell);
  return keys;
}

int CountIn(const Board& board, int reel) {
  return int(std::ranges::count_if(board, [=](const auto& one) { return one.first % reels == reel; }));
}

// The board comes by value because it changes with each turn, while the caller keeps the one it
// labelled.
void Respin(Deal& deal, const HoldAndWin& rules, Board board) {
  // Only reels that hold a prize at the start take part. The set isn't widened later, as new
  // prizes land on these reels alone.
  std::set<int> active;
  for (const auto& [cell, prize] : board) active.insert(cell % reels);
  Json columns = Json::List(), respins = Json::List();
  for (int reel : active) columns.Add(reel);
  Json start = Json::Object({{"active_reels", columns},
                             {"window_before_drop", Window(board)},
                             {"windowmisc_before_drop", rules.Texts(board, Write)},
                             {"prize_symbols_before_drop", Keys(board)}});
  // Fall moves the prizes within `board`, so all "before" fields have to be written ahead of it
  // and all "after" fields behind it.
  start.Set("drop_pos", HoldAndWin::Fall(board, reels, rows));
  start.Set("window_after_drop", Window(board))
      .Set("windowmisc_after_drop", rules.Texts(board, Write))
      .Set("prize_symbols_after_drop", Keys(board));
  for (int left = rules.Spins(); left > 0;) {
    Json turning = Json::List(), fresh = Json::List(), before = Keys(board);
    for (int cell = 0; cell < cells; ++cell) {
      if (!active.contains(cell % reels) || board.contains(cell)) continue;
      turning.Add(cell);
      // A chance of 0.05 becomes 50 and is met by 50 of 1000 draws. Each free cell is tried by
      // itself.
      if (deal.dice.Next(1000) < int(1000 * deal.data["respins"]["chance"].Double())) fresh.Add(cell);
    }
    // No cell is free when the reels taking part are full from the start; then the round ends
    // without a respin on record.
    if (turning.Size() == 0) break;
    for (const Json& cell : fresh.Items()) board[int(cell.Int())] = rules.Draw(deal.dice, deal.bet);
    // A new prize sets the count back. If the rules give 3, two turns without one leave 1, and a
    // turn with one makes it 3 again.
    left = fresh.Size() > 0 ? rules.Spins() : left - 1;
    // `before` was taken ahead of the new prizes, the window after them: the client gets the old
    // prizes as a list and sees the new ones in the window before all fall.
    Json one = Json::Object({{"non_prize_symbols", turning},
                             {"prize_symbols_before_drop", before},
                             {"new_prize_symbols", fresh},
                             {"window_before_drop", Window(board)},
                             {"windowmisc_before_drop", rules.Texts(board, Write)}});
    one.Set("drop_pos", HoldAndWin::Fall(board, reels, rows));
    // Full reels end the round early: with 2 reels taking part, at 8 prizes. This has to come
    // before "respins_left" is written, which then says 0.
    if (int(board.size()) == int(active.size()) * rows) left = 0;
    one.Set("respins_left", left).Set("prize_symbols_after_drop", Keys(board));
    one.Set("window_after_drop", Window(board)).Set("windowmisc_after_drop", rules.Texts(board, Write));
    respins.Add(std::move(one));
  }
  Cents win = 0;
  for (const auto& [cell, prize] : board) win += prize.pays;
  Json record = Json::Object({{"respins_start", start}, {"respins", respins}});
  const char* names[] = {"mini", "minor", "major", "royal", "grand"};
  for (int reel = 0; reel < reels; ++reel) {
    // A full reel pays on top of its prizes, in bets: 10 in the file is 1000 hundredths, so a bet
    // of 200 cents pays 2000.
    Cents column =
        CountIn(board, reel) == rows ? ReadCents(deal.data["respins"]["columns"][size_t(reel)]) * deal.bet / 100 : 0;
    record.Set(names[reel], MoneyText(column));
    win += column;
  }
  record.Set("respin_total_win", MoneyText(win));
  // This outer "respins_left" is the number the round starts with, not what remained of it.
  deal.output.Set("respins", std::move(record)).Set("respins_left", rules.Spins());
  deal.spin.bonusWin += win;
}

// Two wilds above each other are one that multiplies the ways through it.
void Multiply(Deal& deal) {
  const std::vector<int>& window = deal.spin.window;
  Json sent = Json::List();
  // Stops one row early, since each cell is compared with the one a row on. Both cells of a pair
  // enter `times`, so none is used twice: three wilds in a reel make one pair, four make two.
  for (int cell = 0; cell + reels < cells; ++cell)
    if (window[size_t(cell)] == wild && window[size_t(cell + reels)] == wild && !deal.spin.times.contains(cell)) {
      // Three in one of four draws, otherwise two.
      int times = 2 + (deal.dice.Next(4) == 0);
      deal.spin.times[cell] = deal.spin.times[cell + reels] = times;
      sent.Add(times);
    }
  deal.output.Set("multipliers", std::move(sent));
}

void Wins(Deal& deal) {
  const HoldAndWin& rules = HoldAndWin::Of(deal.data["id"].Text());
  Json special = Json::List();
  Board board = rules.Label(deal.dice, deal.spin.window, deal.bet);
  deal.output.Set("windowmisc", rules.Texts(board, Write));
  if (rules.Begins(board)) {
    special.Add(Json::Object({{"symb", 11},
                              {"deg", board.size()},
                              {"win", "0.00"},
                              {"fs_win", 0},
                              {"respin_win", rules.Spins()},
                              {"pos", Keys(board)}}));
    Respin(deal, rules, board);
  }
  // Set in any case: without respins the empty list takes the place of the usual "special".
  deal.output.Set("special", std::move(special));
}

}  // namespace

Dealer FallingPrizes() { return {.window = Multiply, .wins = Wins}; }

}  // namespace standin
