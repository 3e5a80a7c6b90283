// Hennovar: the cabinet covers two cells. Some spins bring prizes only, six of which begin respins; some bring wilds
// that multiply their lines. With a prize or a hat in the cabinet when respins begin it stays as it is; else its cells
// turn, too.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

// Chooses the strips, fills the two cabinet cells and pays lines, prizes and respins. Strips
// returns a name that Fill and Pay compare with spin.strips, so the names must agree in all three.
// Fill makes both cabinet cells alike; from then on cell 7 speaks for the pair and cell 12 only
// follows. Pay draws the prizes and multipliers, and hands the board to Respin if the rules say it
// is enough.
constexpr int cabinet = 7, behind = 12, wildMult = 10, prize = 11;

const HoldAndWin& Rules() { return HoldAndWin::Of("hennovar"); }
bool IsFor(const Deal& deal, const char* mode) { return deal.spin.strips == mode; }

// The second draw happens only if the first fails. With the defaults, 200 spins bring about 10
// with prizes only, 19 with wilds and 171 regular ones.
std::string Strips(const Deal& deal) {
  const Json& modes = deal.data["modes"];
  if (deal.dice.Next(int(modes["prizes"].Int(20))) == 0) return "Prize_Only_Reels";
  return deal.dice.Next(int(modes["wilds"].Int(10))) == 0 ? "Wild_Mult_Reels" : "Reg_Reels";
}

// "2.5" makes ten cents 25.
Cents Times(Cents win, double by) { return std::llround(double(win) * by); }

// A name that starts with x marks a hat, and its number follows the letter. A prize that pays
// nothing is written like an empty cell.
std::string Write(const HoldAndWin::Prize& one) {
  if (one.name.starts_with('x')) return "Multiplier|" + one.name.substr(1);
  return one.pays > 0 ? "Credits|" + MoneyText(one.pays) : "-1";
}

void Fill(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  bool onlyPrizes = IsFor(deal, "Prize_Only_Reels");
  // Only a prize in the cabinet can become a hat, by default every second time.
  if (onlyPrizes && window[cabinet] == prize && deal.dice.Next(int(deal.data["respins"]["hat"].Int(2))) == 0)
    window[cabinet] = wildMult;
  if (!onlyPrizes && deal.dice.Next(14) == 0) window[cabinet] = IsFor(deal, "Wild_Mult_Reels") ? wildMult : 0;
  // Has to come last, so that the lower cell follows whatever was put into the cabinet above.
  window[behind] = window[cabinet];
}

void Respin(Deal& deal, Board board) {
  Json cells = Json::List(), steps = Json::List();
  for (const auto& [cell, one] : board) cells.Add(cell);
  // Set after the cells were listed, so the lower half is not reported as a prize, and before the
  // round, so it counts as held and never as new.
  if (board.contains(cabinet)) board[behind] = {};  // nothing turns there
  HoldAndWin::Round round = Rules().Play(deal.dice, board, deal.bet);
  double by = 1;
  // A hat "x2.5" in the cabinet multiplies the whole sum; any other content leaves it at 1.
  if (auto hat = board.find(cabinet); hat != board.end() && hat->second.name.starts_with('x'))
    by = std::stod(hat->second.name.substr(1));
  const Board* before = &board;
  Cents sum = 0;
  for (const auto& one : round.respins) {
    Json fresh = Json::List();
    // Each board still holds the earlier prizes, so the sum starts anew and the last one is paid.
    // A last sum of 250 with a hat of 2.5 gives 625.
    sum = 0;
    for (const auto& [cell, held] : one.board) {
      sum += held.pays;
      if (!before->contains(cell)) fresh.Add(cell);
    }
    Json texts = Json::List();
    for (int cell = 0; cell < int(deal.spin.window.size()); ++cell)
      texts.Add(one.board.contains(cell) ? Write(one.board.at(cell)) : "-1");
    steps.Add(Json::Object({{"windowmisc", std::move(texts)},
                            {"current_credits", MoneyText(sum)},
                            {"new_prize_poses", std::move(fresh)},
                            {"sum_credits", MoneyText(sum)},
                            {"respin_left", one.left}}));
    before = &one.board;
  }
  deal.spin.bonusWin += Times(sum, by);
  deal.output.Set(
      "respin_special",
      Json::Object({{"symb", prize}, {"deg", cells.Size()}, {"pos", cells}, {"respins_triggered", Rules().Spins()}}));
  deal.output.Set("respins", std::move(steps)).Set("sum_credits", MoneyText(Times(sum, by)));
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Board board;
  std::map<int, std::string> times;
  Json texts = Json::List();
  for (int cell = 0; cell < int(spin.window.size()); ++cell) {
    int symbol = spin.window[size_t(cell)];
    bool isSeen = cell != behind;
    if (symbol == prize && isSeen) board[cell] = Rules().Draw(deal.dice, deal.bet);
    // Cells go upwards, so cell 7 has drawn its multiplier before cell 12 copies it. The pair thus
    // shares one number.
    if (symbol == wildMult) times[cell] = isSeen ? DrawName(deal.dice, deal.data["respins"]["by"]) : times[cabinet];
    // In spins with prizes only, the hat takes a place on the board, where it counts towards
    // beginning respins but pays nothing itself.
    if (symbol == wildMult && isSeen && IsFor(deal, "Prize_Only_Reels")) board[cell] = {"x" + times[cell], 0};
    texts.Add(!isSeen              ? "-1"
              : symbol == prize    ? Write(board[cell])
              : symbol == wildMult ? "Multiplier|" + times[cell]
                                   : "-1");
  }
  for (auto& line : spin.lines) {
    double by = 0;
    for (int cell : line.places)
      if (times.contains(cell)) by += std::stod(times[cell]);
    line.win = Times(line.win, std::max(1.0, by));
  }
  deal.output.Set("base_reels", spin.strips)
      .Set("game_mode", "BG")
      .Set("windowmisc", std::move(texts))
      .Set("prize_count", board.size());
  deal.output.Set("spin_line_win", MoneyText(spin.Win()));
  if (Rules().Begins(board)) Respin(deal, board);
  // Cleared only after the loop above has read it; the cabinet is then shown by its upper cell
  // alone.
  spin.window[behind] = -1;
}

const bool dealt = Dealer::Add("hennovar", {.strips = Strips, .window = Fill, .wins = Pay});

}  // namespace
}  // namespace standin
