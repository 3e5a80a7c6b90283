/*
 * Finds prizes that touch each other on a grid of 5 by 4 and plays the respins that a large enough
 * group begins. PayPrizeGroup labels the prizes of a window already drawn, writes their values and
 * asks HasPrizeGroup. If that says yes, Feature::Play lets HoldAndWin draw the round and retells
 * it respin by respin, following how the group grows. The win is added to spin.bonusWin, the rest
 * goes to deal.output.
 */
#include "standin/PrizeGroup.h"

#include "engine/base/Decimal.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

constexpr int prize = 11, width = 5, cells = 20;
const std::vector<int> fillers = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10};

// The most prizes that touch each other; with `before`, those that touch these.
std::set<int> Group(const Board& board, const std::set<int>& before = {}) {
  // Shared by all starting cells, seen has each prize walked through once. Steps off the top or
  // bottom lead to numbers that aren't on the board; the sides need checks of their own, since
  // cells 4 and 5 follow each other but lie in different rows.
  std::set<int> largest, seen;
  for (const auto& [first, held] : board) {
    std::set<int> group;
    std::vector<int> open = {first};
    while (!open.empty()) {
      int cell = open.back();
      open.pop_back();
      if (!board.contains(cell) || !seen.insert(cell).second) continue;
      group.insert(cell);
      open.insert(open.end(), {cell - width, cell + width});
      if (cell % width > 0) open.push_back(cell - 1);
      if (cell % width < width - 1) open.push_back(cell + 1);
    }
    // One cell of the old group is enough to find what it has grown into, which needn't be the
    // largest group.
    if (!before.empty() && group.contains(*before.begin())) return group;
    if (group.size() > largest.size()) largest = group;
  }
  return largest;
}

// So many bets, in one decimal: two would be an amount of money, which follows the bet.
std::string Bets(Cents hundredths) { return engine::Decimal(double(hundredths) / 100).Trimmed().Text(); }

// What joining prizes have added to each cell gathers in collected over the whole round, in
// hundredths of the bet. deal and times stand first because rules and adds are worked out from
// them.
struct Feature {
  Deal& deal;
  int times;
  const HoldAndWin& rules = HoldAndWin::Of(deal.data["id"].Text());
  Cents adds = ReadCents(deal.data["respins"]["adds"]) * times;  // hundredths of the bet
  std::map<int, Cents> collected = {};

  Json Pairs(const Board& board) const {
    Json pairs = Json::List();
    for (int cell = 0; cell < cells; ++cell) {
      auto held = board.find(cell);
      auto more = collected.find(cell);
      std::string own = held == board.end()      ? ""
                        : held->second.IsMoney() ? Bets(ReadCents(Json(held->second.name)) * times)
                                                 : held->second.name;
      pairs.Add(Json::List({own, more == collected.end() ? "" : Bets(more->second)}));
    }
    return pairs;
  }

  Json Play(const Board& start) {
    HoldAndWin::Round round = rules.Play(deal.dice, start, deal.bet);
    std::set<int> group = Group(start);
    Json respins = Json::List();
    for (const auto& one : round.respins) {
      Json fresh = Json::List(), held = Json::List(), joined = Json::List();
      for (const auto& [cell, what] : one.board) held.Add(cell);
      for (int cell : one.turning)
        if (one.board.contains(cell)) fresh.Add(cell);
      // With adds at 50 and a group of 4 that becomes 6, more is 2 * 50 = 100, and it goes to all
      // 6 cells, the new ones too. The old group is replaced only after the loop, which needs it
      // to tell who joined.
      std::set<int> now = Group(one.board, group);
      Cents more = Cents(now.size() - group.size()) * adds;
      for (int cell : now) {
        if (more > 0) collected[cell] += more;
        if (!group.contains(cell)) joined.Add(cell);
      }
      group = now;
      Json respin = Json::Object({{"non_prize_symbols", one.turning},
                                  {"prize_symbols", std::move(held)},
                                  {"new_prize_symbols", std::move(fresh)},
                                  {"active_symbols", std::vector(group.begin(), group.end())},
                                  {"new_active_symbols", std::move(joined)}});
      respins.Add(respin.Set("window", rules.Window(deal.dice, one.board, fillers))
                      .Set("windowmisc", Pairs(one.board))
                      .Set("respins_left", one.left));
    }
    // In some games luck decides besides.
    if (deal.dice.Next(int(deal.data["respins"]["grandOf"].Int(1))) > 0) round.grand = 0;
    // Prizes are paid once, from the last board. What was added to them is still in hundredths:
    // 150 at a bet of 200 cents are 300 cents.
    Cents win = round.grand;
    for (const auto& [cell, what] : round.respins.back().board) win += what.pays * (what.IsMoney() ? times : 1);
    for (const auto& [cell, more] : collected) win += more * deal.bet / 100;
    deal.spin.bonusWin += win;
    return Json::Object(
        {{"respin_total_win", MoneyText(win)}, {"grand", MoneyText(round.grand)}, {"respins", std::move(respins)}});
  }
};

}  // namespace

bool HasPrizeGroup(const Deal& deal) {
  // Group looks only at which cells are there, so the entries stay blank and no labels have to be
  // drawn.
  Board board;
  for (int cell = 0; cell < cells; ++cell)
    if (deal.spin.window[size_t(cell)] == prize) board[cell];
  return int(Group(board).size()) >= int(deal.data["respins"]["need"].Int(1));
}

void PayPrizeGroup(Deal& deal, int times) {
  Feature feature{deal, times};
  Board board = feature.rules.Label(deal.dice, deal.spin.window, deal.bet);
  // Written before Play has collected anything, so the second half of each pair is still empty
  // here.
  deal.output.Set("windowmisc", feature.Pairs(board));
  Json special = Json::List();
  if (HasPrizeGroup(deal)) {
    std::set<int> group = Group(board);
    special.Add(Json::Object({{"symb", prize},
                              {"deg", group.size()},
                              {"respin_win", feature.rules.Spins()},
                              {"pos", std::vector(group.begin(), group.end())}}));
    deal.output.Set("respins_left", feature.rules.Spins()).Set("respins", feature.Play(board));
  }
  deal.output.Set("special", std::move(special));
}

}  // namespace standin
