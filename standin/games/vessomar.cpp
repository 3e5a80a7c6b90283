// Vessomar: books bring free spins with a symbol that covers its reels, six scarabs begin respins.
#include "standin/Book.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

constexpr int firstSymbol = 2, lastSymbol = 10;  // that may cover reels
const std::vector<int> fillers = {2, 3, 4, 5, 6, 7, 8, 9, 10};

// "20" is a fifth of the bet.
std::string Write(const HoldAndWin::Prize& prize) {
  double bets = std::atof(prize.name.c_str());
  return bets > 0 ? std::to_string(std::llround(bets * 100)) : prize.name;
}

void Respin(Deal& deal, const Board& start, Cents before) {
  const HoldAndWin& rules = HoldAndWin::Of("vessomar");
  HoldAndWin::Round round = rules.Play(deal.dice, start, deal.bet);
  Json respins = Json::List(), paid = Json::List();
  for (const auto& one : round.respins) respins.Add(rules.Answer(deal.dice, one, fillers, Write));
  Cents sum = before;
  auto pay = [&](int cell, const std::string& name, Cents pays) {
    sum += pays;
    paid.Add(Json::Object(
        {{"pos", cell}, {"prize", name}, {"prize_value", MoneyText(pays)}, {"cumul_win", MoneyText(sum)}}));
  };
  const Board& last = round.respins.empty() ? start : round.respins.back().board;
  for (int reel = 0; reel < 5; ++reel)
    for (int cell = reel; cell < rules.Cells(); cell += 5)
      if (auto prize = last.find(cell); prize != last.end()) pay(cell, Write(prize->second), prize->second.pays);
  if (round.grand > 0) pay(-1, "Grand", round.grand), deal.output.Set("Grand", MoneyText(round.grand));
  deal.spin.bonusWin += round.win;
  deal.output.Set("respins", std::move(respins));
  deal.output.Set("show_prize_pay", std::move(paid));
  deal.output.Set("respins_left", rules.Spins());
  deal.output.Set(deal.free ? "fs_prize_win" : "base_spin_prize_win", MoneyText(round.win));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win();
  Json special = Json::List();
  int inForce = int(deal.kept["symbol"].Int());
  if (!spin.scatters.empty())
    special.Add(Json::Object({{"symb", 12},
                              {"deg", spin.scatters.size()},
                              {"pos", spin.scatters},
                              {"fs_win", spin.freeSpins},
                              {"fs_triggered", deal.free ? 0 : spin.freeSpins},
                              {"fs_retriggered", deal.free ? spin.freeSpins : 0}}));
  if (spin.freeSpins > 0 && !deal.free) {
    deal.kept.Set("symbol", firstSymbol + deal.dice.Next(lastSymbol - firstSymbol + 1));
    deal.output.Set("fs_expanding_symbol", deal.kept["symbol"]);
  } else if (deal.free) {
    deal.output.Set("expanding_symbol", inForce);
    Cents win = WinOfCovered("vessomar", spin.window, inForce, deal.bet);
    spin.bonusWin += win;
    deal.output.Set("expand_symb_win", MoneyText(win));
  }
  deal.output.Set("special", std::move(special));
  deal.output.Set("base_spin_line_win", MoneyText(lines));
  deal.output.Set("cumul_win_before_respins_and_freespins", MoneyText(lines));
  deal.output.Set("cumul_win_before_respin", MoneyText(spin.Win()));

  const HoldAndWin& rules = HoldAndWin::Of("vessomar");
  Board board = rules.Label(deal.dice, spin.window, deal.bet);
  deal.output.Set("windowmisc", rules.Texts(board, Write));
  if (rules.Begins(board)) Respin(deal, board, spin.Win());
}

const bool dealt = Dealer::Add("vessomar", {.wins = Wins});

}  // namespace
}  // namespace standin
