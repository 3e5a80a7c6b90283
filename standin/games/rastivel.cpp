// Rastivel: three jars of honey begin respins; then each jar pays, some by free spins that come with the same answer.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

// Pays the lines with their doubling wilds and, when enough jars land, plays respins and then pays
// out the jars one after another. Wins doubles the lines first, since Respin may start its running
// sum from them. A jar holds either an amount or the name of a game, "FG0" to "FG4", whose spins
// SpinsOf plays at once. The sum goes by reference through SpinsOf, FreeSpin and JarSpins, so that
// the running totals follow the order in which jars are paid.
constexpr int cells = 9, wild = 0, doublingWild = 6, jar = 7, blank = 8, extraSpins = 9;
// Repeats are weights: a blank comes two times in seven.
const std::vector<int> fillers = {1, 2, 3, 4, 5, blank, blank};

// "200" is two bets.
std::string Write(const HoldAndWin::Prize& prize) { return prize.IsMoney() ? prize.Hundredths() : prize.name; }

// Each WILD x2 on a line doubles what it pays. By how much each line was multiplied, in their order.
std::vector<int> Double(LineSlot::Spin& spin) {
  // Changes the wins in place, so it may run just once for a count. Two such wilds on a line give
  // times 4.
  std::vector<int> multipliers;
  for (auto& line : spin.lines) {
    int times = 1;
    for (int cell : line.places)
      if (spin.window[size_t(cell)] == doublingWild) times *= 2;
    line.win *= times;
    multipliers.push_back(times);
  }
  return multipliers;
}

// A free spin of a jar that has wilds in some places, and may multiply all that the spin wins.
Json FreeSpin(Deal& deal, const std::string& kind, const std::map<int, int>& wilds, int times, int left, Cents& sum) {
  LineSlot::Spin spin = LineSlot::Of("rastivel").Draw(deal.dice, true);
  Json places = Json::List();
  for (const auto& [cell, symbol] : wilds) {
    // Wilds have to be in place before the lines are counted.
    spin.window[size_t(cell)] = symbol;
    places.Add(cell);
  }
  LineSlot::Of("rastivel").Count(spin, deal.bet);
  const std::vector<int> multipliers = Double(spin);
  Json lines = Json::List();
  Cents won = 0;
  for (size_t i = 0; i < spin.lines.size(); ++i) {
    const auto& one = spin.lines[i];
    // Multiplied here and not in the line, so the line's win holds just what its wilds did.
    won += one.win * times;
    lines.Add(Json::Object({{"line", one.line},
                            {"symb", one.symbol},
                            {"deg", one.cells},
                            {"win", MoneyText(one.win * times)},
                            {"win_before_wild_mult", MoneyText(one.win * times / multipliers[i])},
                            {"wild_mult", multipliers[i]}}));
  }
  sum += won;
  std::vector<std::string> texts(cells);
  Json special = Json::List();
  // For this kind alone the places of the wilds are told.
  if (kind == "FG1") special.Add(Json::Object({{"symb", wild}, {"pos", std::move(places)}}));
  return Json::Object({{"fs_type", kind},
                       {"window", spin.window},
                       {"windowmisc", texts},
                       {"line_wins", std::move(lines)},
                       {"special", std::move(special)},
                       {"multiplier", times},
                       {"current_win", MoneyText(won)},
                       {"cumul_win", MoneyText(sum)},
                       {"fs_left", left},
                       {"extraspins_won", 0}});
}

// Jars that pay at once; some bring more spins.
Json JarSpins(Deal& deal, Cents& sum) {
  Json spins = Json::List();
  // Starts with four spins and stops after twelve, however many were added.
  for (int left = 4, played = 0; left > 0 && played < 12; ++played) {
    std::vector<int> window, found;
    std::vector<std::string> texts;
    Cents won = 0;
    int more = 0;
    for (int cell = 0; cell < cells; ++cell) {
      int drawn = deal.dice.Next(100), bets = deal.dice.Next(1, 4);
      // A cell pays 16 times in 100. One number in 100 adds spins, but for one cell of a spin at
      // most.
      bool pays = drawn < 16, adds = drawn == 99 && more == 0;
      window.push_back(pays ? jar : adds ? extraSpins : deal.dice.Pick(fillers));
      texts.push_back(pays ? std::to_string(bets * 50) : adds ? "Extraspins x2" : "");
      if (pays) {
        found.push_back(cell);
        // Paid in halves of a bet, as the text says in hundredths: 3 shows "150" and pays 150 at a
        // bet of 100.
        won += deal.bet * bets / 2;
      }
      if (adds) more = 2;
    }
    // The spin just played is taken off, so an extra symbol leaves one more than before.
    left += more - 1;
    sum += won;
    Json special = Json::List();
    if (!found.empty()) special.Add(Json::Object({{"symb", jar}, {"pos", found}}));
    spins.Add(Json::Object({{"fs_type", "FG4"},
                            {"window", window},
                            {"windowmisc", texts},
                            {"line_wins", Json::List()},
                            {"special", std::move(special)},
                            {"multiplier", 1},
                            {"current_win", MoneyText(won)},
                            {"cumul_win", MoneyText(sum)},
                            {"fs_left", left},
                            {"extraspins_won", more}}));
  }
  return spins;
}

Json SpinsOf(Deal& deal, const std::string& kind, Cents& sum) {
  if (kind == "FG4") return JarSpins(deal, sum);
  Json spins = Json::List();
  // Repeats are weights again: 3 comes three times in seven, 10 once.
  constexpr int multipliers[] = {3, 3, 3, 5, 5, 8, 10};
  int count = kind == "FG0" ? 2 : 1, times = kind == "FG3" ? multipliers[deal.dice.Next(7)] : 1;
  // Counts what is still to come after the spin, so the last one reports 0.
  for (int left = count - 1; left >= 0; --left) {
    std::map<int, int> wilds;
    // In three rows of three these are the middle column, and the places of "FG2" are the two
    // outer ones.
    if (kind == "FG0") wilds = {{1, doublingWild}, {4, doublingWild}, {7, doublingWild}};
    if (kind == "FG2") wilds = {{0, wild}, {2, wild}, {3, wild}, {5, wild}, {6, wild}, {8, wild}};
    while (kind == "FG1" && wilds.size() < 4) wilds[deal.dice.Next(cells)] = wild;
    // For "FG1" the map ignores a place drawn twice, so the loop above goes on until there are
    // four different ones.
    spins.Add(FreeSpin(deal, kind, wilds, times, left, sum));
  }
  return spins;
}

void Respin(Deal& deal, const Board& start, Cents sum) {
  const HoldAndWin& rules = HoldAndWin::Of("rastivel");
  HoldAndWin::Round round = rules.Play(deal.dice, start, deal.bet);
  Json respins = Json::List(), payout = Json::List();
  for (const auto& one : round.respins) {
    Json places = Json::List();
    for (const auto& [cell, prize] : one.board) places.Add(cell);
    respins.Add(rules.Answer(deal.dice, one, fillers, Write)
                    .Set("special", Json::List({Json::Object({{"symb", jar}, {"pos", std::move(places)}})})));
  }
  // Either start is possible for the totals that are shown. What is paid stays the same, because
  // before is taken off at the end.
  if (deal.dice.Next(2)) sum = 0;  // what jars have paid by now, with the lines or without them
  Cents before = sum;
  // The last respin holds the final board; if there was none, the jars that began it are paid.
  for (const auto& [cell, prize] : round.respins.empty() ? start : round.respins.back().board) {
    bool isGame = prize.name.starts_with("FG");
    Json spins = isGame ? SpinsOf(deal, prize.name, sum) : Json::List();
    // The other jars have already added their spins to sum through SpinsOf.
    if (!isGame) sum += prize.pays;
    payout.Add(Json::Object({{"pos", cell},
                             {"prize_type", isGame ? "fs" : "immediate_pay"},
                             {"cumul_win", MoneyText(sum)},
                             {"fs", std::move(spins)}}));
  }
  // Closes the list with the final sum and belongs to no jar.
  payout.Add(Json::Object({{"pos", 0}, {"prize_type", "immediate_pay"}, {"cumul_win", MoneyText(sum)}}));
  // The grand prize is added here and isn't part of the running totals. This has to come before
  // the total below, which reads bonusWin.
  deal.spin.bonusWin += sum - before + round.grand;
  deal.output.Set("respins_left", rules.Spins());
  deal.output.Set("respins", Json::Object({{"respins", std::move(respins)},
                                           {"respin_total_win", MoneyText(deal.spin.bonusWin)},
                                           {"grand", MoneyText(round.grand)}}));
  deal.output.Set("prizes_payout", std::move(payout));
}

void Wins(Deal& deal) {
  // Must come before Win is read for Respin, or the sum would miss the doubled lines.
  Double(deal.spin);
  const HoldAndWin& rules = HoldAndWin::Of("rastivel");
  Board board = rules.Label(deal.dice, deal.spin.window, deal.bet);
  // The texts go out even if too few jars landed to begin respins.
  deal.output.Set("windowmisc", rules.Texts(board, Write));
  if (rules.Begins(board)) Respin(deal, board, deal.spin.Win());
}

const bool dealt = Dealer::Add("rastivel", {.wins = Wins});

}  // namespace
}  // namespace standin
