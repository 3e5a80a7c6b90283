// Yssavel: lollies on wilds multiply the lines, five lunch boxes begin respins on up to four boards, which their
// stickers improve.
#include <array>

#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// The window and each board are three rows of five cells.
constexpr int width = 5, cells = 15, wild = 0, lunch = 10, most = 4;
using Board = std::array<int, cells>;  // hundredths of the bet; 0 is empty

// An empty cell gives an empty text, so the list has 15 entries for every board.
Json Texts(const Board& board) {
  Json texts = Json::List();
  for (int value : board) texts.Add(value > 0 ? "prize|" + std::to_string(value) : "");
  return texts;
}

Json All(const std::vector<Board>& boards) {
  Json all = Json::List();
  for (const Board& one : boards) all.Add(Texts(one));
  return all;
}

// A row of each board gets better, or all of them.
void RaiseRows(Deal& deal, std::vector<Board>& boards, bool isSuper, Json& into) {
  // Only filled cells rise, by 20 each, because a raised empty cell would count as filled. The row
  // is drawn and listed even when all rows rise.
  Json values = Json::List(), lines = Json::List();
  for (Board& board : boards) {
    // Starts at zero, so its texts show just the cells that were raised.
    Board added{};
    int row = deal.dice.Next(3);
    for (int cell = 0; cell < cells; ++cell)
      if (board[size_t(cell)] > 0 && (isSuper || cell / width == row)) board[size_t(cell)] += added[size_t(cell)] = 20;
    values.Add(Texts(added));
    lines.Add(Json::List({row}));
  }
  into.Set("upgrade_lines_values", values).Set("lines_upgrade", lines).Set("windowmisc_upgrade_lines", All(boards));
  if (isSuper) into.Set("super_lines_upgrade", Json::List({true, true, true, true}));
}

// A place of each board gets better, or also those beside it.
void RaisePlaces(Deal& deal, std::vector<Board>& boards, bool isSuper, Json& into) {
  // Picks among filled cells, so each board must have at least one. Each raised cell gains 40.
  Json values = Json::List(), chosen = Json::List(), super = Json::List(), superValues = Json::List();
  for (Board& board : boards) {
    std::vector<int> full;
    for (int cell = 0; cell < cells; ++cell)
      if (board[size_t(cell)] > 0) full.push_back(cell);
    int place = deal.dice.Pick(full);
    Board added{};
    Json beside = Json::List();
    for (int cell : full) {
      // Steps across plus steps down. Cells 6 and 7 are 1 apart; cells 4 and 5 are 5 apart, since
      // one ends a row and the other begins the next.
      int far = std::abs(cell % width - place % width) + std::abs(cell / width - place / width);
      if (far > (isSuper ? 1 : 0)) continue;
      board[size_t(cell)] += added[size_t(cell)] = 40;
      if (far == 1) beside.Add(cell);
    }
    values.Add("prize|40");
    chosen.Add(Json::List({place}));
    super.Add(beside);
    superValues.Add(Texts(added));
  }
  into.Set("upgrade_values", values).Set("upgrade_symbol_id", chosen).Set("windowmisc_upgrade_positions", All(boards));
  if (isSuper) into.Set("super_upgrade_symbol_id", super).Set("super_upgrade_values", superValues);
}

// All boards start from the same sweets and then go their own ways, each with its own count of
// spins. The first sticker sets the number of boards, the second raises rows and the third raises
// places.
void Respin(Deal& deal, const std::vector<int>& trigger, const std::array<int, 3>& stickers) {
  const Json& rules = deal.data["respins"];
  int spins = int(rules["spins"].Int());
  // 0, 1 or 2 stickers give 1, 2 or 4 boards.
  std::vector<Board> boards(size_t(std::clamp(2 * stickers[0], 1, most)));
  Board start{};
  for (int cell : trigger) start[size_t(cell)] = std::stoi(DrawName(deal.dice, deal.data["sweets"]));
  std::ranges::fill(boards, start);
  std::vector<int> left(boards.size(), spins);
  Json respins = Json::List({Json::Object({{"windowmisc", All(boards)}, {"respins_left", left}})});
  if (deal.dice.Next(2))  // all begin alike: one says it for them
    respins.Items()[0] =
        Json::Object({{"windowmisc", Json::List({All(boards)[0]})}, {"respins_left", std::vector{spins}}});
  // Goes on until the last board is done. Finished boards stay in the lists, so an index means the
  // same board in every entry.
  while (std::ranges::any_of(left, [](int one) { return one > 0; })) {
    Json fresh = Json::List();
    for (size_t i = 0; i < boards.size(); ++i) {
      Json places = Json::List();
      // A finished board draws nothing and adds an empty list of places.
      for (int cell = 0; left[i] > 0 && cell < cells; ++cell)
        if (boards[i][size_t(cell)] == 0 && deal.dice.NextDouble() < rules["chance"].Double()) {
          boards[i][size_t(cell)] = std::stoi(DrawName(deal.dice, deal.data["sweets"]));
          places.Add(cell);
        }
      // A new sweet sets the count back to the full number.
      if (left[i] > 0) left[i] = places.Size() > 0 ? spins : left[i] - 1;
      // Has to follow the line above, which would otherwise give a full board its spins again.
      if (std::ranges::all_of(boards[i], [](int one) { return one > 0; })) left[i] = 0;
      fresh.Add(std::move(places));
    }
    // Written before the stickers work, so windowmisc shows the boards as they landed. The raised
    // boards come under their own names.
    Json one =
        Json::Object({{"windowmisc", All(boards)}, {"new_prizes_pos", std::move(fresh)}, {"respins_left", left}});
    // Once in five spins rows rise, once in four places do. If both happen, the places build on
    // the raised rows. Two stickers of a sort make it the super form.
    if (stickers[1] > 0 && deal.dice.Next(5) == 0) RaiseRows(deal, boards, stickers[1] > 1, one);
    if (stickers[2] > 0 && deal.dice.Next(4) == 0) RaisePlaces(deal, boards, stickers[2] > 1, one);
    respins.Add(std::move(one));
  }
  Json full = Json::List();
  Cents sum = 0;
  for (size_t i = 0; i < boards.size(); ++i) {
    // Each cell is rounded down by itself: 40 at a bet of 50 cents is 20 cents.
    for (int value : boards[i]) sum += value * deal.bet / 100;
    // Only a board without an empty cell gets the jackpot, and each full board gets its own.
    if (std::ranges::any_of(boards[i], [](int one) { return one == 0; })) continue;
    full.Add(i);
    sum += JackpotPays(deal, "GRAND");
  }
  deal.output.Set("respins", std::move(respins)).Set("filled_reel_array", std::move(full));
  deal.output.Set("special_respins", Json::Object({{"symb", lunch},
                                                   {"deg", trigger.size()},
                                                   {"respin_total_win", MoneyText(sum)},
                                                   {"respins_triggered", spins},
                                                   {"pos", trigger}}));
  deal.spin.bonusWin += sum;
}

// A bought spin is given lunch boxes until there are five; other spins keep what landed.
void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  if (deal.input.Int() != 2) return;
  // Steps of 4 around 15 cells reach each cell before one repeats, so the loop always finds room.
  // From 2 it goes to 6, 10, 14 and 3.
  for (int cell = deal.dice.Next(3); std::ranges::count(window, lunch) < 5; cell = (cell + 4) % cells)
    window[size_t(cell)] = lunch;
}

// Reads the window once for lollies and stickers, then multiplies the lines, and only then begins
// respins, so their money is not multiplied.
void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  bool isBought = deal.input.Int() == 2;
  Json texts = Json::List();
  int lollies = 0;
  std::array<int, 3> stickers{};
  std::vector<int> trigger;
  for (int cell = 0; cell < cells; ++cell) {
    std::string text;
    if (spin.window[size_t(cell)] == wild) {
      // One wild in four carries two lollies.
      int count = 1 + (deal.dice.Next(4) == 0);
      lollies += count;
      text = count == 1 ? "multiplier|single" : "multiplier|double";
    } else if (spin.window[size_t(cell)] == lunch) {
      trigger.push_back(cell);
      std::string drawn = DrawName(deal.dice, deal.data["stickers"]);
      // A name may hold several stickers. The digit right after "perk" is the index into the three
      // counts, so it has to be 0, 1 or 2.
      for (size_t at = drawn.find("perk"); at != drawn.npos; at = drawn.find("perk", at + 1))
        stickers[size_t(drawn[at + 4] - '0')]++;
      text = "prize|" + drawn;
    }
    texts.Add(std::move(text));
  }
  // More than two of a sort count as two, the highest step that Respin tells apart.
  for (int& one : stickers) one = std::min(one, 2);
  Cents lines = spin.Win();
  // Six lollies or more use the same row of multipliers.
  int by = 1, config = std::min(lollies, 6);
  // The lines must have won at least half the bet: 50 cents at a bet of 100 is enough. The
  // multiplier's place is the smaller of two draws from 0 to 4, which favours the front of the
  // row: place 0 comes 9 times in 25, place 4 once.
  if (2 * lines >= deal.bet && config > 0 && deal.dice.Next(100) < deal.data["lollies"].Int()) {
    by = int(deal.data["multipliers"][size_t(config)][size_t(std::min(deal.dice.Next(5), deal.dice.Next(5)))].Int());
    for (auto& line : spin.lines) line.win *= by;
    // Summed again, since the outputs below show the win after multiplying.
    lines = spin.Win();
  }
  deal.output.Set("game_mode", "BG")
      .Set("features", config > 0 ? "regular_wild_feature" : "")
      .Set("windowmisc", std::move(texts))
      .Set("spin_line_win", MoneyText(lines));
  // Without a line win the collection shows 0, even if lollies fell.
  deal.output.Set("multiplier_collection", lines > 0 ? config : 0)
      .Set("multiplier", by)
      .Set("base_bet", MoneyNumber(deal.bet));
  // The counts after capping, as in "1|0|2".
  deal.output.Set("perk_config",
                  std::to_string(stickers[0]) + "|" + std::to_string(stickers[1]) + "|" + std::to_string(stickers[2]));
  // A bought spin begins respins whatever number is needed.
  if (trigger.size() >= size_t(deal.data["respins"]["need"].Int()) || isBought) Respin(deal, trigger, stickers);
}

const bool dealt = Dealer::Add("yssavel", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
