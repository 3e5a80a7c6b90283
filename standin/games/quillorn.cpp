// Quillorn: six prizes begin respins. Those in buckets also fill a trough, and four prizes hang over it: what the water
// reaches is won, and the last of them multiplies all.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// Draws a prize for each duck and bucket that landed, runs respins if there are enough of them,
// and then settles the prizes that hang above. Wins owns the board and hands it to Respin by
// reference, so buckets that land in respins raise the water as well. The board is keyed by cell,
// and a cell on it isn't drawn again. The multiplier comes last because it covers lines, respins
// and the prizes above together.
constexpr int cells = 15, anyPrize = 10, duck = 11, bucket = 12, blank = 14;

struct Held {
  HoldAndWin::Prize prize;
  bool isBucket = false;
  std::string Label() const {
    return (isBucket ? "prize2|" : "prize1|") +
           (prize.IsMoney() ? "Credits|" + prize.Hundredths() : "Jackpot|" + prize.Text());
  }
};
using Board = std::map<int, Held>;

// The filler differs by use: the blank symbol in a respin's window, an empty text for the first
// window.
Json Labels(const Board& board, const Json& empty) {
  Json labels = Json::List();
  for (int cell = 0; cell < cells; ++cell) labels.Add(board.contains(cell) ? Json(board.at(cell).Label()) : empty);
  return labels;
}

// Returns what its prizes are worth.
Cents Respin(Deal& deal, Board& board) {
  const HoldAndWin& rules = HoldAndWin::Of("quillorn");
  Json pos = Json::List(), respins = Json::List();
  for (const auto& [cell, held] : board) pos.Add(cell);
  deal.output.Set(
      "special_respins",
      Json::Object(
          {{"symb", anyPrize}, {"deg", board.size()}, {"respins_triggered", rules.Spins()}, {"pos", std::move(pos)}}));
  for (int left = rules.Spins(); left > 0;) {
    Json fresh = Json::List();
    // An empty cell gets its own chance in each respin, and a second draw decides whether the
    // prize sits in a bucket.
    for (int cell = 0; cell < cells; ++cell)
      if (!board.contains(cell) && deal.dice.NextDouble() < deal.data["respins"]["chance"].Double()) {
        board[cell] = {rules.Draw(deal.dice, deal.bet),
                       deal.dice.NextDouble() < deal.data["respins"]["buckets"].Double()};
        fresh.Add(cell);
      }
    // A full board stops at once; otherwise a new prize brings back the full number of respins,
    // and a respin without one uses one up.
    left = int(board.size()) == cells ? 0 : fresh.Size() > 0 ? rules.Spins() : left - 1;
    respins.Add(Json::Object(
        {{"respin_window", Labels(board, blank)}, {"new_prizes_pos", std::move(fresh)}, {"respins_left", left}}));
  }
  Cents sum = 0;
  for (const auto& [cell, held] : board) sum += held.prize.pays;
  // The jackpot for fifteen prizes comes on top of the prizes themselves.
  if (int(board.size()) == cells) {
    sum += JackpotPays(deal, "GRAND");
    deal.output.Set("if15", true);
  }
  deal.output.Set("respins", std::move(respins)).Set("sum_prizes", MoneyText(sum));
  return sum;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  const HoldAndWin& rules = HoldAndWin::Of("quillorn");
  Cents lines = spin.Win();
  Board board;
  // A copy, because ducks and buckets are shown as one symbol while the spin keeps its own.
  std::vector<int> window = spin.window;
  for (int cell = 0; cell < cells; ++cell)
    if (int& symbol = window[size_t(cell)]; symbol == duck || symbol == bucket) {
      board[cell] = {rules.Draw(deal.dice, deal.bet), symbol == bucket};
      symbol = anyPrize;
    }
  deal.output.Set("window", window)
      .Set("windowmisc", Labels(board, ""))
      .Set("spin_line_win", MoneyText(lines))
      .Set("prize_count", board.size())
      .Set("game_mode", "BG");
  // With too few prizes they are labelled but not paid. The buckets among them still count for the
  // water below.
  Cents prizes = int(board.size()) >= int(deal.data["respins"]["need"].Int()) ? Respin(deal, board) : 0, tops = 0;

  int times = 1;
  bool hasTimes = false;  // only one multiplier hangs there
  auto buckets = std::ranges::count_if(board, [](const auto& one) { return one.second.isBucket; });
  Json shown = Json::List(), won = Json::List();
  for (size_t i = 0; i < deal.data["tops"].Items().size(); ++i) {
    std::string name;
    // Once a multiplier hangs, others are drawn again, so the later lists need at least one name
    // that isn't a multiplier or this never ends.
    do name = DrawName(deal.dice, deal.data["tops"][i]);
    while (hasTimes && name.starts_with("x"));
    const Json& jackpots = deal.data["prizes"]["jackpots"];
    const bool isTimes = name.starts_with("x");
    hasTimes |= isTimes;
    // A jackpot's name is looked up for its amount; any other name is the amount itself, in bets.
    Cents pays = isTimes ? 0 : ReadCents(jackpots.Has(name) ? jackpots[name] : Json(name)) * deal.bet / 100;
    std::string text = isTimes ? name : jackpots.Has(name) ? HoldAndWin::Prize{name}.Text() : MoneyText(pays);
    shown.Add(text);
    // Shown in any case, but won just when enough buckets have come. A multiplier out of reach
    // leaves times at 1.
    if (buckets < deal.data["reaches"][i].Int()) continue;
    won.Add(text);
    tops += pays;
    if (isTimes) times = std::atoi(name.c_str() + 1);
  }
  deal.output.Set("show_bonuses", std::move(shown))
      .Set("multiplier", times)
      .Set("sum_credits", MoneyText(prizes + tops));
  if (won.Size() > 0) deal.output.Set("win_bonuses", std::move(won));
  // Lines are counted apart, so they are taken out once. Lines of 50, prizes of 300 and tops of
  // 150 at x2 make 1000, and 950 is added.
  spin.bonusWin += (lines + prizes + tops) * times - lines;
}

const bool dealt = Dealer::Add("quillorn", {.wins = Wins});

}  // namespace
}  // namespace standin
