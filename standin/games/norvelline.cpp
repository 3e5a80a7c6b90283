// Norvelline: saws turn the wheels, crosses become frames, and what lies in them is paid with the last free spin.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int width = 5, cells = 15, saw = 8, cross = 9, firstChest = 15, best = 3, needed = 3, enoughCrosses = 6,
              moreSpins = 3;
using Grades = std::vector<int>;  // of each cell's frame; -1: none

Grades Read(const Json& kept) {
  Grades board(cells, -1);
  for (size_t cell = 0; cell < std::min(board.size(), kept.Size()); ++cell) board[cell] = int(kept[cell].Int());
  return board;
}
Json Write(const Grades& board) {
  Json texts = Json::List();
  for (int grade : board) texts.Add(grade < 0 ? "" : "prize" + std::to_string(grade));
  return texts;
}

// Where a frame stands already it gets better.
void Frame(Deal& deal, Grades& board, int cell, const std::string& kind, bool isFirst) {
  const Json& dig = deal.data["digs"][kind];
  int& grade = board[size_t(cell)];
  grade = grade < 0 ? int(DrawPlace(deal.dice, isFirst || !dig.Has("later") ? dig["grades"] : dig["later"]))
                    : std::min(grade + 1, best);
}

// Crosses are framed, and some of them send another frame on.
void Dig(Deal& deal, Grades& board, const std::string& kind, Json boards) {
  std::vector<int> crosses, from, to;
  for (int cell = 0; cell < cells; ++cell)
    if (deal.spin.window[size_t(cell)] == cross) {
      crosses.push_back(cell);
      Frame(deal, board, cell, kind, false);
    }
  if (!crosses.empty()) boards.Add(Write(board));
  for (int cell : crosses) {
    int other = deal.dice.Next(cells);
    if (deal.dice.Next(100) >= int(deal.data["digs"][kind]["again"].Int()) || board[size_t(other)] == best ||
        other == cell || std::ranges::count(to, other))
      continue;
    Frame(deal, board, other, kind, false);
    from.push_back(cell);
    to.push_back(other);
    boards.Add(Write(board));
  }
  deal.output.Set("frames", std::move(boards)).Set("triggered_poses", from).Set("random_poses", to);
}

void Begin(Deal& deal, const std::string& kind, int spins) {
  Grades board(cells, -1);
  const std::vector<int>& window = deal.spin.window;
  if (kind == "FG0") {
    Dig(deal, board, kind, Json::List());
  } else {
    for (int cell = 0; cell < cells && kind == "FG2"; ++cell)  // each saw is drawn to the right
      for (int open = cell; window[size_t(cell)] == saw && open < (cell / width + 1) * width; ++open)
        board[size_t(open)] = std::min(board[size_t(open)] + 1, best);
    for (int left = int(deal.data["digs"][kind]["frames"].Int()); left > 0;)
      if (int cell = deal.dice.Next(cells); board[size_t(cell)] < 0) {
        Frame(deal, board, cell, kind, true);
        --left;
      }
    deal.output.Set("frames", Json::List({Write(board)}));
  }
  deal.spin.freeSpins = spins;
  deal.kept.Set("kind", kind).Set("left", spins).Set("board", board);
  deal.output.Set("fg_type", kind).Set("reels", "FG_Reels");
}

void Special(Deal& deal, int symbol) {
  std::vector<int> places = CellsOf(deal.spin.window, symbol);
  deal.output.Set(
      "special",
      Json::Object({{"symb", symbol}, {"deg", places.size()}, {"pos", places}, {"fs_triggered", deal.spin.freeSpins}}));
}

void TurnWheels(Deal& deal) {
  Json way = Json::List();
  Cents won = 0;
  for (int level = 1;; ++level) {
    const Json& sectors = deal.data["wheel"][std::to_string(level)];
    std::string sector = deal.dice.Pick(sectors.Items()).Text();
    std::string name = sector.substr(0, sector.find('|')), value = sector.substr(sector.find('|') + 1);
    if (name == "Advance") {
      way.Add("Advance|");
      continue;
    }
    if (name == "Credit") {
      won = std::stoll(value) * deal.bet / 100;
      way.Add("Credit|" + MoneyText(won));
    } else if (name.starts_with("FG")) {
      way.Add(sector);
      Begin(deal, name, std::stoi(value));
    } else {
      won = JackpotPays(deal, name);
      way.Add("Jackpot|" + HoldAndWin::Prize{name}.Text());
    }
    break;
  }
  deal.spin.bonusWin += won;
  deal.output.Set("wheel", std::move(way))
      .Set("sum_credits", MoneyText(won))
      .Set("scatter_win", MoneyText(deal.spin.scatterWin));
  if (deal.spin.freeSpins > 0) Special(deal, saw);
}

void OpenChests(Deal& deal, const Grades& board) {
  Json texts = Json::List();
  for (int grade : board) {
    if (grade < 0) {
      texts.Add("");
      continue;
    }
    std::string prize = DrawName(deal.dice, deal.data["prizes"]["passing"][std::to_string(firstChest + grade)]);
    bool isJackpot = deal.data["prizes"]["jackpots"].Has(prize);
    Cents pays = isJackpot ? JackpotPays(deal, prize) : ReadCents(Json(prize)) * deal.bet / 100;
    texts.Add(isJackpot ? HoldAndWin::Prize{prize}.Text() : MoneyText(pays));
    deal.spin.bonusWin += pays;
  }
  deal.output.Set("windowmisc", std::move(texts));
}

// Whoever has saws for the wheels lacks the crosses for another game.
void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  if (deal.free || std::ranges::count(window, saw) < needed) return;
  for (auto crosses = std::ranges::count(window, cross); crosses >= enoughCrosses; --crosses)
    *std::ranges::find(window, cross) = deal.spin.inner;
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.LineSum();
  bool hasSaws = std::ranges::count(spin.window, saw) >= needed;
  deal.output.Set("game_mode", deal.free ? deal.kept["kind"].Text() : "BG")
      .Set("reels", "BG_Reels")
      .Set("spin_line_win", MoneyText(lines))
      .Set("special", nullptr);
  if (!deal.free) {
    if (hasSaws) TurnWheels(deal);
    else if (std::ranges::count(spin.window, cross) >= enoughCrosses) {
      Begin(deal, "FG0", int(deal.data["digs"]["FG0"]["spins"].Int()));
      Special(deal, cross);
    }
    return;
  }
  std::string kind = deal.kept["kind"].Text();
  Grades board = Read(deal.kept["board"]);
  Dig(deal, board, kind, Json::List({Write(board)}));
  spin.scatterWin = 0;
  spin.freeSpins = hasSaws ? moreSpins : 0;
  if (hasSaws) Special(deal, saw);
  int left = int(deal.kept["left"].Int()) - 1 + spin.freeSpins;
  deal.kept.Set("left", left).Set("board", board);
  deal.output.Set("fg_type", kind);
  if (left > 0) deal.output.Set("reels", "FG_Reels");
  else OpenChests(deal, board);
}

const bool dealt = Dealer::Add("norvelline", {.window = Window, .wins = Pay});

}  // namespace
}  // namespace standin
