// Lessavar: lanterns that sink. A full bottom row is paid, and makes the wheel richer; every second one turns it.
#include <array>

#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// Three rows of five, numbered row by row; the bottom row is cells 10 to 14.
constexpr int width = 5, cells = 15, bottom = cells - width, lantern = 9, levels = 4;
using Board = HoldAndWin::Board;

// Plain prizes are told in hundredths of a bet, whatever the bet: 100 cents at a bet of 40 become
// "credits|250".
Json Texts(const Deal& deal, const Board& board) {
  return HoldAndWin::Of("lessavar").Texts(board, [&](const HoldAndWin::Prize& prize) {
    if (prize.name == "bp") return prize.name;
    if (prize.name == "upgrade") return std::string("upgrade|1");
    return deal.data["prizes"]["jackpots"].Has(prize.name) ? "Jackpot|" + prize.name
                                                           : "credits|" + std::to_string(prize.pays * 100 / deal.bet);
  });
}

// "Money|250", "x2", "MINI": what it is worth, as the wheel tells it.
struct Sector {
  // For money this is the amount, while jackpots and multipliers keep the text they were read
  // from.
  std::string text;
  Cents pays;
  // A factor for the whole total won so far; 1 for sectors that pay money.
  int times;
};
Sector Read(const Deal& deal, const std::string& text) {
  if (text[0] == 'x') return {text, 0, std::stoi(text.substr(1))};
  const Json& jackpot = deal.data["prizes"]["jackpots"][text];
  // The number is in hundredths of a bet: "Money|250" at a bet of 40 pays 100 cents.
  Cents pays = jackpot.IsNull() ? std::stoll(text.substr(text.find('|') + 1)) * deal.bet / 100
                                : ReadCents(jackpot) * deal.bet / 100;
  return {jackpot.IsNull() ? MoneyText(pays) : text, pays, 1};
}

Json Wheel(const Deal& deal, int level) {
  Json shown = Json::List();
  std::string name = std::to_string(level);
  for (const Json& one : deal.data["wheel"][name].Items()) {
    Sector sector = Read(deal, one.Text());
    // Jackpots are marked as such, other sectors carry the level: "x2" on level 3 becomes "3|x2".
    shown.Add((deal.data["prizes"]["jackpots"].Has(sector.text) ? "Jackpot|" : name + "|") + sector.text);
  }
  shown.Add("level|" + name);
  return shown;
}

bool IsFull(const Board& board) {
  for (int cell = bottom; cell < cells; ++cell)
    if (!board.contains(cell)) return false;
  return true;
}

// Each other lantern holds more, a jackpot becomes the next one.
void Blow(const Deal& deal, Board& board, int by) {
  const Json& jackpots = deal.data["prizes"]["jackpots"];
  for (auto& [cell, prize] : board) {
    // Upgrades still waiting are left out, so that each can blow by itself later.
    if (cell == by || prize.name == "bp" || prize.name == "upgrade") continue;
    if (!jackpots.Has(prize.name)) {
      prize.pays += ReadCents(deal.data["respins"]["raise"]) * deal.bet / 100;
      continue;
    }
    // Looks for the smallest jackpot above the present one, in whatever order they are listed. Of
    // 10, 50 and 200 bets, 10 leads to 50; the highest finds none and stays.
    std::string next = prize.name;
    for (const auto& [name, bets] : jackpots.Entries())
      if (bets.Double() > jackpots[prize.name].Double() &&
          (next == prize.name || bets.Double() < jackpots[next].Double()))
        next = name;
    prize = {next, ReadCents(jackpots[next]) * deal.bet / 100};
  }
  // The upgrade is used up and worth nothing, yet it still fills its cell until the row is paid.
  board[by] = {"bp", 0};
}

// What the respins have brought so far.
struct Progress {
  // Counted down by Respin and set back to the full number by each paid row.
  int left;  // spins
  int level = 1, rows = 0;
  Cents total = 0;
};

void Land(const Deal& deal, Board& board) {
  const Json& data = deal.data["respins"];
  for (int cell = 0; cell < cells; ++cell) {
    // Each empty cell has its own chance; taken ones roll no dice.
    if (board.contains(cell) || deal.dice.NextDouble() >= data["chance"].Double()) continue;
    board[cell] = deal.dice.Next(100) < int(data["upgrades"].Int())
                      ? HoldAndWin::Prize{"upgrade", 0}
                      : HoldAndWin::Of("lessavar").Draw(deal.dice, deal.bet);
  }
}

// Needs a full bottom row, since board[cell] would otherwise create an empty prize. The two lists
// grow together: one board and one position for each upgrade.
void Upgrade(const Deal& deal, Board& board, const std::string& number, Json& told) {
  Json raised = Json::List(), by = Json::List();
  for (int cell = bottom; cell < cells; ++cell) {
    if (board[cell].name != "upgrade") continue;
    Blow(deal, board, cell);
    raised.Add(Texts(deal, board));
    by.Add(Json::Object({{"pos", cell}, {"value", 1}}));
  }
  if (by.Size() > 0)
    told.Set("windowmisc_" + number + "_upgrade_prizes", std::move(raised))
        .Set("upgrade_pos_val_" + number, std::move(by));
}

// The full bottom row pays and makes room.
Cents PayRow(const Deal& deal, Board& board, Progress& now, const std::string& number, Json& told) {
  // Upgrades come first, so that the prizes they raise are paid at their new worth.
  Upgrade(deal, board, number, told);
  Cents row = 0;
  for (int cell = bottom; cell < cells; ++cell) {
    row += board[cell].pays;
    board.erase(cell);
  }
  now.total += row;
  told.Set("current_win_" + number, MoneyText(row));
  // Even rows turn the wheel, odd ones raise its level up to 4. The first row leads to level 2,
  // the second turns that wheel.
  if (++now.rows % 2 == 0) {
    const Json& sectors = deal.data["wheel"][std::to_string(now.level)];
    Sector won = Read(deal, deal.dice.Pick(sectors.Items()).Text());
    // The row is already in the total, so a multiplier counts for it too: 300 and "x2" make 600. A
    // money sector has times 1 and just adds its pays.
    now.total = now.total * won.times + won.pays;
    told.Set("wheel_win_" + number, won.text);
  } else if (now.level < levels) {
    told.Set("show_wheel_" + number, Wheel(deal, ++now.level));
  }
  // What sinks now may fill the bottom row again, which the next step in RespinOnce checks.
  if (Json drops = HoldAndWin::Fall(board, width, cells / width); drops.Size() > 0)
    told.Set("drop_pos_" + number, std::move(drops));
  now.left = HoldAndWin::Of("lessavar").Spins();
  return row;
}

Json RespinOnce(const Deal& deal, Board& board, Progress& now) {
  Land(deal, board);
  Json told = Json::Object({{"windowmisc_up", Texts(deal, board)}});
  if (Json drops = HoldAndWin::Fall(board, width, cells / width); drops.Size() > 0)
    told.Set("drop_pos", std::move(drops)).Set("windowmisc_down", Texts(deal, board));
  // Three steps suffice for three rows of lanterns, as nothing new lands between them. A step
  // without a full row leaves 0 in rows and repeats the total.
  std::array<Cents, 3> rows{}, totals{};
  for (size_t step = 0; step < rows.size(); ++step) {
    const std::string number = std::to_string(step);
    if (IsFull(board)) rows[step] = PayRow(deal, board, now, number, told);
    told.Set("windowmisc_" + number, Texts(deal, board));
    totals[step] = now.total;
  }
  // Each total also counts the rows that this respin will still bring.
  told.Set("respin_total_win", MoneyText(totals[0] + rows[1] + rows[2]))
      .Set("respin_total_win_1", MoneyText(totals[1] + rows[2]))
      .Set("respin_total_win_2", MoneyText(totals[2]));
  return told;
}

// The board is taken by value: Pay can try again from the same lanterns and report how many there
// were at the start.
Cents Respin(Deal& deal, Board board) {
  // The loop below takes a spin off before playing it, so a row paid in that respin leaves the
  // full number still to come.
  Progress now{HoldAndWin::Of("lessavar").Spins()};
  Json steps = Json::List(), opening = HoldAndWin::Fall(board, width, cells / width);
  deal.output.Set("show_wheel", Wheel(deal, now.level));
  if (opening.Size() > 0) deal.output.Set("drop_pos", std::move(opening)).Set("windowmisc_down", Texts(deal, board));
  while (now.left-- > 0) steps.Add(RespinOnce(deal, board, now));
  deal.output.Set("respins", std::move(steps));
  return now.total;
}

void Pay(Deal& deal) {
  const HoldAndWin& rules = HoldAndWin::Of("lessavar");
  Board board = rules.Label(deal.dice, deal.spin.window, deal.bet);
  std::vector<int> places;
  for (const auto& [cell, prize] : board) places.push_back(cell);
  deal.output.Set("game_mode", "BG")
      .Set("windowmisc", Texts(deal, board))
      .Set("spin_line_win", MoneyText(deal.spin.Win()));
  if (!rules.Begins(board)) return;
  // Kept for the retries: each starts from this output, so no entry of a round without a win
  // remains.
  const Json before = deal.output;
  Cents won = Respin(deal, board);
  // After 50 more rounds without a win, a result of 0 stands.
  for (int tries = 0; won == 0 && tries < 50; ++tries) {  // nobody waits for nothing
    deal.output = before;
    won = Respin(deal, board);
  }
  deal.spin.bonusWin += won;
  deal.output.Set("special_respins", Json::Object({{"symb", lantern},
                                                   {"deg", board.size()},
                                                   {"pos", places},
                                                   {"respins_triggered", rules.Spins()},
                                                   {"respin_total_win", MoneyText(won)}}));
}

const bool dealt = Dealer::Add("lessavar", {.wins = Pay});

}  // namespace
}  // namespace standin
