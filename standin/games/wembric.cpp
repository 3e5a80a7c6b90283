// Wembric: free spins of three kinds, and respins in three rounds with a kettle that multiplies and two second chances.
#include "engine/base/Enum.h"
#include "engine/data/Assets.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;

// The window is stored row by row, five cells to a row.
constexpr int mirror = 6, placeholder = 8, reels = 5, rows = 3, added = 5;
// The first of each pair is the mode that is kept and put out, the second the start of the name of
// its strips.
constexpr std::pair<const char*, const char*> kinds[] = {
    {"FG Mirror", "Free_mirror"}, {"FG Lines", "Free_lines"}, {"FG Respin", "Free_respin"}};
// Symbols for cells of the respin window; mirror and placeholder are not among them.
const std::vector<int> fillers = {1, 2, 3, 4, 5, 9, 10, 11, 12};

// Read once, at the first call. If the file cannot be read, an empty Json is kept for good.
const Json& Strips() {
  static const Json strips = engine::ReadDataFile("games/wembric/strips.json").value_or(Json());
  return strips;
}

// What flasks hold in each round.
const std::vector<HoldAndWin>& Levels(const Json& game) {
  // Built from the game given in the first call; later calls get the same list whatever they pass.
  // Each level is a copy of the whole game in which only the chances of the prizes differ.
  static const std::vector<HoldAndWin> levels = [&] {
    std::vector<HoldAndWin> all;
    for (const Json& chances : game["levels"].Items()) {
      Json one = game;
      one.At("prizes").Set("chances", chances);
      all.emplace_back(one);
    }
    return all;
  }();
  return levels;
}

// Each kind of spin has strips of its own, and each of these a richer set. Mirrored reels show the same from both
// sides.
void Window(Deal& deal) {
  std::string mode = deal.free ? deal.kept["kind"].Text() : "BG", set = "Base_default";
  for (const auto& [kind, strips] : kinds)
    if (mode == kind) set = strips;
  // The bet picks the second half of the name: from the threshold on "_5", below it "_6".
  set += deal.bet >= ReadCents(deal.data["richFrom"]["Belarus"]) ? "_5" : "_6";
  std::vector<int>& window = deal.spin.window;
  for (int reel = 0; reel < reels; ++reel) {
    const Json& strip = Strips()[set][reel];
    int length = int(strip.Size()), stop = deal.dice.Next(length);
    // The strip is a ring: with 40 symbols and a stop at 39 the rows show places 39, 0 and 1.
    for (int row = 0; row < rows; ++row) window[size_t(row * reels + reel)] = int(strip[(stop + row) % length].Int());
  }
  // Only in the first kind. Reel 0 is copied to reel 4 and reel 1 to reel 3, while the middle reel
  // keeps its own symbols.
  for (int row = 0; mode == kinds[0].first && row < rows; ++row)
    for (int reel : {0, 1}) window[size_t(row * reels + reels - 1 - reel)] = window[size_t(row * reels + reel)];
  // All placeholders of one spin turn into the same symbol.
  std::ranges::replace(window, placeholder, deal.spin.inner);
  deal.spin.strips = "";
  deal.output.Set("game_mode", mode);
}

// Plays the rounds one after another. A full board is multiplied, banked in before and emptied for
// the next level; a board that is not full at the end pays what it shows, without the multiplier.
// The board comes by value, since it is filled and cleared here.
void Respin(Deal& deal, Board board) {
  const std::vector<HoldAndWin>& levels = Levels(deal.data);
  const HoldAndWin& rules = levels.front();
  // The chance is turned into ten-thousandths, so 0.05 becomes 500. The multiplier is drawn once
  // for all rounds, and repeated entries are weights: 2 comes four times in ten, 5 once.
  int chance = int(deal.data["respins"]["chance"].Double() * 10'000),
      times = deal.dice.Pick(std::array{2, 2, 2, 2, 3, 3, 3, 4, 4, 5}), picks = 0;
  auto write = [&](const HoldAndWin::Prize& prize) { return std::to_string(prize.pays * 100 / deal.bet); };
  Json respins = Json::List();
  Cents before = 0, total = 0;  // of rounds that are over; with the board
  size_t level = 0;
  for (int left = rules.Spins(); left > 0;) {
    Json stops = Json::List();
    // The size before this spin; a larger one afterwards means that something new has landed.
    size_t held = board.size();
    for (int cell = 0; cell < rules.Cells(); ++cell) {
      stops.Add(board.contains(cell) ? -1 : deal.dice.Next(40));
      // Prizes stay where they are for the round, so only empty cells are drawn for, with the
      // chances of the current level.
      if (!board.contains(cell) && deal.dice.Next(10'000) < chance)
        board[cell] = levels[level].Draw(deal.dice, deal.bet);
    }
    // Any new prize sets the count back to the full number of spins.
    left = board.size() > held ? rules.Spins() : left - 1;
    Cents shown = 0;
    for (const auto& [cell, prize] : board) shown += prize.pays;
    total = before + shown;
    Json entry = Json::Object({{"special", Json::List()},
                               {"window", rules.Window(deal.dice, board, fillers)},
                               {"stops", std::move(stops)},
                               {"windowmisc", rules.Texts(board, write)},
                               {"mult", times},
                               {"level", level},
                               {"respin_total", MoneyText(total)},
                               {"respin_total_after_mult", ""}});
    // Example: a board of 600 with a multiplier of 3 banks 1800. The entry keeps 600 in
    // respin_total and gets 1800 in respin_total_after_mult.
    if (int(board.size()) == rules.Cells()) {
      before = total = before + shown * times;
      entry.Set("respin_total_after_mult", MoneyText(total));
      board.clear();
      // After the last level left becomes 0, which ends the loop before level could be used as an
      // index past the end.
      left = ++level < levels.size() ? rules.Spins() : 0;
    } else if (left == 0 && picks < 2) {
      // The first pick gives at least one spin. The second may give 0, and then the loop ends.
      left = picks == 0 ? deal.dice.Pick(std::array{1, 1, 1, 2, 2, 2, 3, 3, 4, 5})
                        : deal.dice.Pick(std::array{0, 0, 0, 1, 3});
      entry.Set("extraspins_pick_game", Json::Object({{"round", picks++}, {"extraspins_won", left}}));
    }
    // Set only now, because a full board or a pick may have changed left.
    entry.Set("respins_left", left).Set("cumul_win", MoneyText(deal.spin.Win() + total));
    respins.Add(std::move(entry));
  }
  deal.spin.bonusWin += total;
  deal.output.Set("respins", std::move(respins))
      .Set("respins_left", rules.Spins())
      .Set("respins_win", MoneyText(total));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // During free spins a new win of them is worth 5, whatever was counted.
  if (spin.freeSpins > 0 && deal.free) spin.freeSpins = added;
  // Each kind is equally likely, and Window reads the choice in the free spins.
  if (spin.freeSpins > 0 && !deal.free) deal.kept.Set("kind", kinds[deal.dice.Next(3)].first);
  deal.output.Set("n_scatters", std::ranges::count(spin.window, mirror))
      .Set("n_retrigger_fs", deal.free ? spin.freeSpins : 0);
  if (deal.free || spin.freeSpins > 0) deal.output.Set("type_fs", deal.kept["kind"]);
  deal.output.Set("special", Json::List());
  const HoldAndWin& rules = HoldAndWin::Of("wembric");
  Board board = rules.Label(deal.dice, spin.window, deal.bet);
  deal.output.Set("windowmisc", rules.Texts(board, [&](const HoldAndWin::Prize& prize) {
    return std::to_string(prize.pays * 100 / deal.bet);
  }));
  // The texts above are made first, since the board is given away here.
  if (rules.Begins(board)) Respin(deal, std::move(board));
}

const bool dealt = Dealer::Add("wembric", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
