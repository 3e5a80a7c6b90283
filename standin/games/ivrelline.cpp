// Ivrelline: five tickets begin respins, and there each new ticket makes all of them pay.
#include "engine/data/Field.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

constexpr int bronze = 10, gold = 12, silver = 13;

const HoldAndWin& Rules() { return HoldAndWin::Of("ivrelline"); }

// Only the starting texts are filled in; the other two lists stay empty in each step.
Json Meta(const Board& board) {
  Json texts = Rules().Texts(board, [](const HoldAndWin::Prize& prize) { return prize.name; });
  return Json::Object({{"initial", texts}, {"additional", Json::List()}, {"final", Json::List()}});
}

Json Keys(const Board& board) {
  Json cells = Json::List();
  for (const auto& [cell, prize] : board) cells.Add(cell);
  return cells;
}

// All that lie there, reel by reel.
Json Pay(const Board& board, Cents& sum) {
  // Passing over the board once for each reel orders the list by reel, whatever order the board
  // has: cells 7, 1 and 5 come out as 5, 1, 7. The pays are added to the caller's sum on the way.
  Json paid = Json::List();
  for (int reel = 0; reel < 5; ++reel)
    for (const auto& [cell, prize] : board) {
      if (cell % 5 != reel) continue;
      sum += prize.pays;
      bool isNamed = !prize.IsMoney();
      paid.Add(Json::Object({{"symbol_id", cell},
                             {"type", isNamed ? "Jackpot" : "Credit"},
                             {"value", isNamed ? prize.name : MoneyText(prize.pays)}}));
    }
  return paid;
}

// Compares the board with the one before it to find new tickets. A negative left marks the closing
// step, which is sent as 0 respins left.
Json Step(const Board& board, const Board& before, int left, Cents& sum) {
  Json field = Json::List(), fresh = Json::List();
  for (int cell = 0; cell < Rules().Cells(); ++cell) field.Add(board.contains(cell) ? bronze : -1);
  for (const auto& [cell, prize] : board)
    if (!before.contains(cell)) fresh.Add(cell);
  Cents earlier = sum;
  // The whole board pays again whenever a ticket is new, not just the new one. With 300 in sum and
  // a board worth 500, this step reports 500 and a running total of 800. With nothing new it pays
  // nothing.
  Json paid = left < 0 || fresh.Size() > 0 ? Pay(board, sum) : Json::List();
  return Json::Object({{"prize_symbols_after_respin", Keys(board)},
                       {"new_prize_symbols", fresh},
                       {"active_prize_symbols_after_respin", Keys(board)},
                       {"new_active_prize_symbols", fresh},
                       {"field_meta", Meta(board)},
                       {"game_field", std::move(field)},
                       {"respins_left", std::max(0, left)},
                       {"respin_total_win", MoneyText(sum - earlier)},
                       {"cumul_respin_win", MoneyText(sum)},
                       {"win_sequence", std::move(paid)}});
}

Json Respins(Deal& deal, const Board& start) {
  // The round is played to its end first; the loop below only retells it step by step.
  HoldAndWin::Round round = Rules().Play(deal.dice, start, deal.bet);
  Json steps = Json::List();
  const Cents spun = deal.dice.Next(2) ? deal.spin.Win() : 0;  // their sums may begin with what the spin has won
  Cents sum = spun;
  Board before = start;
  for (const auto& one : round.respins) {
    steps.Add(Step(one.board, before, one.left, sum));
    before = one.board;
  }
  // The same board is passed twice, so no ticket counts as new, and -1 makes all of them pay one
  // last time.
  steps.Add(Step(before, before, -1, sum));
  // What the spin had won is taken out again, since it is not part of the bonus. With 200 from the
  // spin and 500 from tickets, sum stands at 700 and becomes 500 plus the grand prize.
  sum += round.grand - spun;
  // Set rather than added to, and after spin.Win() was read above, so that reading cannot include
  // this round.
  deal.spin.bonusWin = sum;
  return Json::Object({{"respins", Json::Object({{"respin_steps", std::move(steps)},
                                                 {"respin_total_win", MoneyText(sum)},
                                                 {"grand", MoneyText(round.grand)}})},
                       {"activation_info", Json::Object({{"symbol", bronze},
                                                         {"bonus_game_type", "respins"},
                                                         {"start_amount_of_respins", Rules().Spins()},
                                                         {"activator_positions", Keys(start)},
                                                         {"game_field", deal.spin.window},
                                                         {"field_meta", Meta(start)},
                                                         {"respins_left", Rules().Spins()}})}});
}

// Who has bought the respins gets his five tickets.
void Window(Deal& deal) {
  // Only input 2 in the base game buys; free spins keep the window they were dealt.
  if (deal.input.Int(1) != 2 || deal.free) return;
  // left goes down only when a cell really changes, so five tickets are added on top of those
  // already dealt. The loop ends only if at least five cells hold something else.
  for (int left = 5; left > 0;)
    if (int& cell = deal.spin.window[size_t(deal.dice.Next(Rules().Cells()))]; cell != bronze) {
      cell = bronze;
      --left;
    }
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // Read before Respins sets bonusWin, so base_game_win holds nothing of the respins.
  Cents lines = spin.Win();
  Json combinations = Json::List(), features = Json::List();
  for (const auto& one : spin.lines)
    combinations.Add(
        Json::Object({{"symbol", one.symbol}, {"win", MoneyText(one.win)}, {"win_positions", one.places}}));
  // The board is made from the plain window, before some tickets get another look below, so gold
  // and silver cannot change whether respins begin.
  Board board = Rules().Label(deal.dice, spin.window, deal.bet);
  if (Rules().Begins(board)) features.Add(Json::Object({{"respins", Respins(deal, board)}}));
  // A copy is dressed up for sending and spin.window keeps its bronze. One ticket in eight
  // changes: two thirds of those to silver, one third to gold.
  std::vector<int> field = spin.window;
  for (int& symbol : field)
    if (symbol == bronze && deal.dice.Next(8) == 0) symbol = deal.dice.Next(3) ? silver : gold;
  // The output is replaced whole, so a key set before this point would be lost.
  deal.output = Json::Object({{"game_field", field},
                              {"additional_features", std::move(features)},
                              {"field_meta", Meta({})},
                              {"win_combinations", std::move(combinations)},
                              {"base_bet", MoneyNumber(deal.bet)},
                              {"base_game_win", MoneyText(lines)},
                              {"result_win", MoneyText(spin.Win())}});
}

const bool dealt = Dealer::Add("ivrelline", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
