// Fornavel: cheese on three reels makes them respin; a piece in their top cell wins what is over the reel, a wheel of
// free spins among it.
#include "engine/data/Field.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// Wins draws a prize over each reel, finds the reels with cheese and, if there are enough, has
// Respin fill them with pieces on a board that starts empty. Respin must run before PayTops, since
// it sets wheel, the one reel whose wheel counts. PayTops adds the prizes over reels with a piece
// in the top row, the board's own prizes follow, and a won wheel gives free spins whose kind stays
// in deal.kept.
constexpr int width = 5, cells = 15, cheese = 10;

struct Top {
  std::string prize;
  Cents pays = 0;
  Json Record(int reel) const { return Json::Object({{"reelId", reel}, {"prize", prize}}); }
};

Top DrawTop(Deal& deal) {
  std::string name = DrawName(deal.dice, deal.data["tops"]);
  // Each rare prize has its own chance of one in oneIn, and a later hit replaces an earlier one.
  for (const auto& [rare, oneIn] : deal.data["jackpotsOnTop"].Entries())
    if (deal.dice.Next(int(oneIn.Int())) == 0) name = rare;
  const Json& jackpots = deal.data["prizes"]["jackpots"];
  // A wheel has no amount, so it must leave before the name is read as money.
  if (name == "Wheel") return {name, 0};
  if (jackpots.Has(name)) return {HoldAndWin::Prize{name}.Text(), JackpotPays(deal, name)};
  // A name of 2.50 at a bet of 200 pays 500.
  Cents pays = ReadCents(Json(name)) * deal.bet / 100;
  return {MoneyText(pays), pays};
}

std::string Write(const HoldAndWin::Prize& prize) { return prize.IsMoney() ? prize.Hundredths() : prize.Text(); }

// Respins of the reels with cheese. `wheel` is the reel that wins it: the first whose piece lies below one.
HoldAndWin::Board Respin(Deal& deal, const std::set<int>& reels, const std::vector<Top>& tops, int& wheel) {
  const HoldAndWin& rules = HoldAndWin::Of("fornavel");
  HoldAndWin::Board board;
  Json respins = Json::List();
  for (int left = rules.Spins(); left > 0 && board.size() < reels.size() * 3;) {
    Json fresh = Json::List();
    for (int cell = 0; cell < cells; ++cell)
      if (reels.contains(cell % width) && !board.contains(cell) &&
          deal.dice.NextDouble() < deal.data["respins"]["chance"].Double()) {
        board[cell] = rules.Draw(deal.dice, deal.bet);
        fresh.Add(cell);
        // The top row is cells 0 to 4, so there the cell is also the reel. Once set, wheel stays,
        // and of two such pieces in one respin the left one wins.
        if (wheel < 0 && cell < width && tops[size_t(cell)].prize == "Wheel") wheel = cell;
      }
    // A new piece sets the count back to the full number; with none, one respin is used up.
    left = fresh.Size() > 0 ? rules.Spins() : left - 1;
    // No cell is open any more, and the record below has to show 0 left.
    if (board.size() == reels.size() * 3) left = 0;
    respins.Add(Json::Object({{"respin_window", rules.Texts(board, Write)},
                              {"new_prize_symbols", std::move(fresh)},
                              {"respins_left", left}}));
  }
  deal.output.Set("respins", std::move(respins));
  return board;
}

// What lies on top of the reels whose uppermost cell has a piece.
Cents PayTops(Deal& deal, const std::set<int>& reels, const std::vector<Top>& tops, const HoldAndWin::Board& board,
              int wheel) {
  Json won = Json::List();
  Cents sum = 0;
  for (int reel : reels) {
    const Top& top = tops[size_t(reel)];
    // A wheel over another reel is neither paid nor listed, even with a piece below it.
    if (!board.contains(reel) || (top.prize == "Wheel" && reel != wheel)) continue;
    won.Add(top.Record(reel));
    sum += top.pays;
  }
  deal.output.Set("win_topprizes", std::move(won));
  return sum;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::string mode = deal.free ? deal.kept["fg"].Text("FG0") : "BG";
  std::vector<Top> tops;
  Json all = Json::List(), pos = Json::List();
  for (int reel = 0; reel < width; ++reel) {
    tops.push_back(DrawTop(deal));
    all.Add(tops.back().Record(reel));
  }
  std::set<int> reels;
  // Rows come from the top, so pos gets the uppermost cheese of each reel: with cheese in cells 2
  // and 7, the insert fails for 7, as both are on reel 2.
  for (int cell = 0; cell < cells; ++cell)
    if (spin.window[size_t(cell)] == cheese && reels.insert(cell % width).second) pos.Add(cell);
  deal.output.Set("game_mode", mode)
      .Set("topprizes", std::move(all))
      .Set("spin_line_win", MoneyText(spin.Win()))
      .Set("sum_fg", 0)
      .Set("sum_credits", 0);
  if (int(reels.size()) < int(deal.data["respins"]["need"].Int())) return;

  deal.output.Set("special_respins", Json::Object({{"symb", cheese},
                                                   {"deg", reels.size()},
                                                   {"win", 0},
                                                   {"respins_triggered", HoldAndWin::Of("fornavel").Spins()},
                                                   {"pos", std::move(pos)}}));
  int wheel = -1;
  const HoldAndWin::Board board = Respin(deal, reels, tops, wheel);
  Cents sum = PayTops(deal, reels, tops, board, wheel);
  for (const auto& [cell, prize] : board) sum += prize.pays;
  deal.output.Set("sum_credits", MoneyText(sum));
  spin.bonusWin += sum;
  if (wheel < 0) return;
  spin.freeSpins = DrawWeighted(deal.dice, deal.data["spins"]);
  // Free spins keep the kind they began with. In the base game the draw goes to both fg and mode,
  // which the next line reports.
  if (!deal.free) deal.kept.Set("fg", mode = "FG" + std::to_string(deal.dice.Next(3)));
  deal.output.Set("wheel_win", "Wheel").Set("fg_type", mode).Set("sum_fg", deal.free ? spin.freeSpins : 0);
}

const bool dealt = Dealer::Add(
    "fornavel", {.strips = [](const Deal& deal) { return (deal.free ? deal.kept["fg"].Text("FG0") : "BG") + "_Reels"; },
                 .wins = Wins});

}  // namespace
}  // namespace standin
