// Harvesk: jars that land on glowing cells turn a wheel; six of them begin respins with a multiplier for all.
#include "engine/data/Field.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// Pays jars on glowing cells through wheels and plays respins where the rules let them begin. Pay
// labels the jars, asks Glowing for the cells, turns a wheel for each hit and stores the cells
// that weren't hit for the next free spin. Respin then carries on with a copy of the board and
// returns only what comes on top of the win so far. Turn reads the wheels for both.
constexpr int cells = 20, jar = 9, usualCell = 7, mostGlowing = 5;
using Board = HoldAndWin::Board;

// Written in hundredths of the bet, which must not be zero: 50 at a bet of 20 is "250".
std::string Hundredths(const Deal& deal, Cents pays) { return std::to_string(pays * 100 / deal.bet); }

Json Texts(const Deal& deal, const Board& board) {
  return HoldAndWin::Of("harvesk").Texts(board,
                                         [&](const HoldAndWin::Prize& prize) { return Hundredths(deal, prize.pays); });
}

struct Turned {
  std::string type;
  int value;
};
Turned Turn(Deal& deal, const char* set) {
  const Json& sectors = deal.data["wheel"][set];
  // A sector is a type and a number, so "respins|3" gives "spins" and 3. Two types are renamed
  // here so that callers need to test only "spins" and "mult"; others, such as "inc_mult", pass
  // through unchanged.
  std::string drawn = deal.dice.Pick(sectors.Items()).Text();
  std::string type = drawn.substr(0, drawn.find('|'));
  return {type == "respins"    ? "spins"
          : type == "red_mult" ? "mult"
                               : type,
          std::stoi(drawn.substr(drawn.find('|') + 1))};
}

Json Record(int cell, const Turned& turned, Cents win) {
  return Json::Object({{"pos", cell}, {"type", turned.type}, {"value", turned.value}, {"win", MoneyText(win)}});
}

// A new cell glows with each free spin.
std::vector<int> Glowing(Deal& deal) {
  if (!deal.free) return {usualCell};
  std::vector<int> all = NumbersOf(deal.kept["glowing"]);
  // An empty list gets two cells, a longer one gets one more, and at five it stops growing. With 3
  // kept, 4 glow; if one of them is hit, 3 are kept again.
  for (int add = all.empty() ? 2 : 1; add > 0 && int(all.size()) < mostGlowing;) {
    int cell = deal.dice.Next(cells);
    // A cell that glows already is drawn again without using up the count.
    if (std::ranges::find(all, cell) == all.end()) {
      all.push_back(cell);
      --add;
    }
  }
  return all;
}

// Plays until no respins are left or all 20 cells are held. New jars don't renew the respins; only
// a "spins" sector adds to them. The board is a copy, so the caller's list of jars stays as it
// was.
Cents Respin(Deal& deal, Board board, Cents before) {
  const HoldAndWin& rules = HoldAndWin::Of("harvesk");
  double chance = deal.data["respins"]["chance"].Double();
  Json steps = Json::List();
  int left = rules.Spins(), by = 1;
  Cents wheels = 0, sum = 0;
  while (left > 0 && int(board.size()) < cells) {
    std::vector<int> free, glowing, fresh;
    for (int cell = 0; cell < cells; ++cell)
      if (!board.contains(cell)) free.push_back(cell);
    deal.dice.Shuffle(free);
    // The first cells of the shuffled open ones are distinct and free of jars. Where fewer are
    // open than should glow, all of them do.
    glowing.assign(free.begin(),
                   free.begin() + std::min(std::ssize(free), std::ptrdiff_t(deal.data["respins"]["glowing"].Int())));
    std::ranges::sort(glowing);
    Json won = Json::List();
    --left;
    for (int cell = 0; cell < cells; ++cell) {
      // One chance for each open cell; jars that are held stay and are not drawn anew.
      if (board.contains(cell) || deal.dice.NextDouble() >= chance) continue;
      fresh.push_back(cell);
      const auto& prize = board[cell] = rules.Draw(deal.dice, deal.bet);
      if (std::ranges::find(glowing, cell) == glowing.end()) continue;
      Turned turned = Turn(deal, "RS");
      // This comes on top of the prize, which is summed after the loop: a jar of 100 with a 3
      // brings 400 in all.
      Cents win = turned.type == "mult" ? prize.pays * turned.value : 0;
      left += turned.type == "spins" ? turned.value : 0;
      by += turned.type == "inc_mult" ? turned.value : 0;
      wheels += win;
      won.Add(Record(cell, turned, win));
    }
    Json window = Json::List();
    for (int cell = 0; cell < cells; ++cell) window.Add(board.contains(cell) ? jar : -1);
    Json step = Json::Object({{"bonus_pos", glowing},
                              {"windows", std::move(window)},
                              {"windowmisc", Texts(deal, board)},
                              {"respins_mult_all", by},
                              {"respins_left", left}});
    if (!fresh.empty()) step.Set("new_prize_pos", fresh);
    if (won.Size() > 0) step.Set("wheels_rs", std::move(won));
    steps.Add(std::move(step));
  }
  for (const auto& [cell, prize] : board) sum += prize.pays;
  deal.output.Set("respins", std::move(steps));
  deal.output.At("special_respins")
      .Set("respins_triggered", rules.Spins())
      .Set("respin_total_win", MoneyText(sum + wheels))
      .Set("respins_mult_all", by);
  // The multiplier takes in the win from before the respins, which the caller has already counted
  // and which is therefore taken off again. With 100 before, 200 in jars, 50 from wheels and by 3,
  // that is 1050 less 100, so 950.
  return (before + sum + wheels) * by - before;
}

void Pay(Deal& deal) {
  const HoldAndWin& rules = HoldAndWin::Of("harvesk");
  LineSlot::Spin& spin = deal.spin;
  // Read before the wheels' credit goes into bonusWin, so that the credit isn't counted twice
  // below.
  Cents lines = spin.Win(), credit = 0;
  Board board = rules.Label(deal.dice, spin.window, deal.bet);
  std::vector<int> glowing = Glowing(deal), left, places;
  Json wheels = Json::List();
  for (const auto& [cell, prize] : board) places.push_back(cell);
  for (int cell : glowing) {
    auto prize = board.find(cell);
    if (prize == board.end()) {
      left.push_back(cell);
      continue;
    }
    Turned turned = Turn(deal, deal.free ? "FG" : "BG");
    // Only the wheel's product is paid here; the jar's own worth counts only if respins begin.
    Cents win = turned.type == "mult" ? prize->second.pays * turned.value : 0;
    if (turned.type == "spins") spin.freeSpins += turned.value;
    credit += win;
    wheels.Add(Record(cell, turned, win));
  }
  // Cells that were hit go out. Any spin outside free spins stores an empty list, so the first
  // free spin starts with two new cells.
  deal.kept.Set("glowing", deal.free ? left : std::vector<int>());
  spin.bonusWin += credit;
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("windowmisc", Texts(deal, board))
      .Set("bonus_positions", deal.free ? glowing : std::vector<int>())
      .Set("credit_win", MoneyText(credit))
      .Set("spin_line_win", MoneyText(lines));
  if (wheels.Size() > 0) deal.output.Set("wheels", std::move(wheels));
  if (spin.freeSpins > 0)
    deal.output
        .Set("special",
             Json::Object({{"symb", jar}, {"deg", board.size()}, {"pos", places}, {"fs_triggered", spin.freeSpins}}))
        .Set("fs_retriggered", deal.free ? spin.freeSpins : 0);
  // Must stand before the call of Respin, which writes the real number over this 0 and adds the
  // totals.
  deal.output.Set("special_respins",
                  Json::Object({{"symb", jar}, {"deg", board.size()}, {"pos", places}, {"respins_triggered", 0}}));
  if (rules.Begins(board)) spin.bonusWin += Respin(deal, board, lines + credit);
}

const bool dealt = Dealer::Add("harvesk", {.wins = Pay});

}  // namespace
}  // namespace standin
