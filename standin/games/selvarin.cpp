// Selvarin: three eggs in a row, or volcanoes, begin respins in which eggs beside the family hatch. Volcanoes may also
// bring leaves to lift, or free spins in which their mother always comes in whole.
#include "engine/base/Text.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int width = 5, rows = 3, cells = width * rows, mother = 0, volcano = 9, egg = 10, moss = 11, herReel = 3;
const std::vector<std::string> jackpots = {"Mini", "Minor", "Major", "Grand"};

std::string Mode(const Deal& deal) { return deal.free ? deal.kept["mode"].Text("Nudge FG") : "BG"; }

// ---- what an egg holds

struct Egg {
  Cents credits = 0;  // hundredths of the bet
  // jackpot is an index into jackpots, with -1 for an egg that holds credits; stars count towards
  // the next jackpot up.
  int jackpot = -1, stars = 0;

  std::string Text() const {
    return jackpot < 0 ? "Credits|" + std::to_string(credits)
                       : "Jackpot|" + jackpots[size_t(jackpot)] + "|" + std::to_string(stars);
  }
  Cents Worth(const Deal& deal) const {
    return jackpot < 0 ? credits * deal.bet / 100 : JackpotPays(deal, jackpots[size_t(jackpot)]);
  }
  // A jackpot egg ignores by and takes one star. If Mini needs 3, the first two calls leave it
  // with 1 and 2 stars and the third makes it Minor with none. The top jackpot is tested first, so
  // the index never runs past the list.
  void Grow(const Deal& deal, Cents by) {
    if (jackpot < 0) return void(credits += by);
    if (size_t(jackpot) + 1 == jackpots.size() || ++stars < int(deal.data["stars"][jackpots[size_t(jackpot)]].Int()))
      return;
    ++jackpot;
    stars = 0;
  }
};
using Board = std::map<int, Egg>;

// The data gives either an amount, read as hundredths of the bet, or a jackpot's name in capitals,
// which must be one of the four for the index to be valid.
Egg Lay(Deal& deal) {
  std::string drawn = DrawName(deal.dice, deal.data["prizes"]["chances"]);
  Cents credits = ReadCents(Json(drawn));
  if (credits > 0) return {credits};
  auto name = std::ranges::find_if(jackpots, [&](const std::string& one) { return engine::Upper(one) == drawn; });
  return {0, int(name - jackpots.begin())};
}

std::vector<std::string> Texts(const Board& board) {
  std::vector<std::string> texts(cells);
  for (const auto& [cell, one] : board) texts[size_t(cell)] = one.Text();
  return texts;
}

// ---- the window

void Place(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  auto at = [&](int row, int reel) -> int& { return window[size_t(row * width + reel)]; };
  std::string mode = Mode(deal);
  // Filled before the window is reported; the nudges below pass over a whole reel, so this one
  // counts as none.
  for (int row = 0; row < rows && mode == "Nudge SFG"; ++row) at(row, herReel) = mother;
  deal.output.Set("game_mode", mode).Set("window", window);
  std::vector<int> nudges(width);
  int moved = 0;
  for (int reel = 0; reel < width && deal.free; ++reel) {
    int parts = 0;
    bool isFree = true;  // nothing else would be pushed out
    for (int row = 0; row < rows; ++row) {
      parts += at(row, reel) == mother;
      isFree &= at(row, reel) < volcano;
    }
    if (parts == 0 || parts == rows || !isFree) continue;
    // A part in the top row means that the reel moves down: rows 0 and 1 give -1, while the bottom
    // row alone gives 2.
    nudges[size_t(reel)] = (at(0, reel) == mother ? -1 : 1) * (rows - parts);  // above 0 symbols move up
    for (int row = 0; row < rows; ++row) at(row, reel) = mother;
    ++moved;
  }
  if (moved > 0) deal.output.Set("nudges", nudges).Set("window_after_nudges", window);
  deal.output.Set("n_nudges", moved);
}

// Those that lie three or more in a row.
std::vector<int> EggsInRow(const std::vector<int>& window) {
  std::vector<int> found;
  for (int row = 0; row < rows; ++row) {
    std::vector<int> here;
    for (int cell : CellsOf(window, egg))
      if (cell / width == row) here.push_back(cell);
    if (here.size() >= 3) found.insert(found.end(), here.begin(), here.end());
  }
  return found;
}

// They roll to the middle, unless they lie side by side already.
std::vector<int> Together(const std::vector<int>& eggs) {
  std::vector<int> moved;
  for (size_t first = 0, next = 0; first < eggs.size(); first = next) {
    int row = eggs[first] / width;
    while (next < eggs.size() && eggs[next] / width == row) ++next;
    int count = int(next - first),
        from = eggs[next - 1] - eggs[first] + 1 == count ? eggs[first] % width : (width - count) / 2;
    for (int i = 0; i < count; ++i) moved.push_back(row * width + from + i);
  }
  return moved;
}

// ---- respins

void Warm(const Board& board, std::set<int>& family) {
  // Up and down need no guard, as cells outside the window are never in the family. Left and right
  // do: 4 and 5 follow each other but lie on different rows.
  auto isWarm = [&](int cell) {
    return family.contains(cell - width) || family.contains(cell + width) ||
           (cell % width > 0 && family.contains(cell - 1)) || (cell % width < width - 1 && family.contains(cell + 1));
  };
  // Passes repeat until one adds nothing, because an egg may touch one that joins later in the
  // same pass. With 7 in the family and eggs at 1 and 2, the first pass takes 2 and the second
  // takes 1.
  for (bool grows = true; std::exchange(grows, false);)
    for (const auto& [cell, one] : board) grows |= !family.contains(cell) && isWarm(cell) && family.insert(cell).second;
}

// The board comes by value, so what hatches here does not reach the caller's. The eggs given start
// as the family; later ones stay cold, and unpaid, until neighbours link them to it.
Cents Respin(Deal& deal, Board board, Cents before, bool isSuper) {
  const Json& rules = deal.data["respins"];
  int spins = int(rules["spins"].Int()), left = spins;
  std::set<int> family;
  for (const auto& [cell, one] : board) family.insert(cell);
  Json steps = Json::List();
  Cents sum = 0, grand = 0;
  while (left > 0) {
    std::vector<int> fresh, held, cold;
    for (int cell = 0; cell < cells; ++cell)
      if (!board.contains(cell) && deal.dice.Chance(rules["chance"].Double())) {
        board[cell] = Lay(deal);
        fresh.push_back(cell);
      }
    size_t size = family.size();
    Warm(board, family);
    bool grows = family.size() > size;
    // A full family ends the respins at once, a grown one restores the full count, and any other
    // step uses one up.
    left = family.size() == cells ? 0 : grows ? spins : left - 1;
    // Worked out afresh in each step from what the family is worth now, so the last value is the
    // payout, not a total over the steps.
    sum = 0;
    // Newcomers grow together with the rest, before their worth is added. isSuper doubles the
    // added credits, but a jackpot egg still gets one star.
    for (auto& [cell, one] : board) {
      held.push_back(cell);
      if (!family.contains(cell)) cold.push_back(cell);
      else if (grows) one.Grow(deal, rules["adds"].Int() * (isSuper ? 2 : 1));
      if (family.contains(cell)) sum += one.Worth(deal);
    }
    // This prize is a whole multiple of the bet, not hundredths. left is already 0 here, so it is
    // added in the last step only.
    if (family.size() == cells) sum += grand = rules["grand"].Int() * deal.bet;
    std::vector<int> window(cells, moss);
    for (int cell : held) window[size_t(cell)] = egg;
    Json step = Json::Object({{"window", window},
                              {"prize_symbols", held},
                              {"new_prize_symbols", fresh},
                              {"lit_prize_symbols", std::vector(family.begin(), family.end())},
                              {"unlit_prize_symbols", cold}});
    if (grows) step.Set("upgrade", true);
    step.Set("respins_left", left).Set("windowmisc", Texts(board)).Set("cumul_win", MoneyText(before + sum));
    if (grand > 0) step.Set("Grand_win", MoneyText(grand));
    steps.Add(std::move(step));
  }
  deal.output.Set("respins", std::move(steps)).Set("respins_left", spins).Set("respins_win", MoneyText(sum));
  return sum;
}

Json Trigger(const Deal& deal, const std::vector<int>& eggs) {
  return Json::Object({{"symb", egg},
                       {"deg", eggs.size()},
                       {"pos", eggs},
                       {"respins_triggered", int(deal.data["respins"]["spins"].Int())}});
}

// ---- leaves: the last one is always the third of its kind

Cents Lift(Deal& deal, bool isGolden) {
  std::string won = DrawName(deal.dice, deal.data["leaves"]);
  // The winner lies twice among the shuffled ones and once at the end. Next(3) gives at most 2, so
  // no other kind reaches three.
  std::vector<std::string> order = {won, won};
  for (const std::string& other : jackpots)
    for (int i = other == won ? 0 : deal.dice.Next(3); i > 0; --i) order.push_back(other);
  deal.dice.Shuffle(order);
  order.push_back(won);
  Cents win = JackpotPays(deal, won) * (isGolden ? 2 : 1);
  deal.output.Set("jackpot", won).Set("jackpot_win", MoneyText(win)).Set("jp_picklist", order);
  return win;
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::string mode = Mode(deal);
  std::vector<int> volcanoes = CellsOf(spin.window, volcano), row = EggsInRow(spin.window);
  bool erupts = volcanoes.size() >= 3;
  // Drawn even without an eruption, because the volcanoes in windowmisc show it.
  std::string feature = deal.free ? mode : DrawName(deal.dice, deal.data["features"]);
  // One kind of them is enough.
  while (erupts && !row.empty() && feature.ends_with("Respin")) feature = DrawName(deal.dice, deal.data["features"]);
  Board board;
  // Each egg gets a prize to show, but only those in row go on to the respins.
  for (int cell : CellsOf(spin.window, egg)) board[cell] = Lay(deal);
  std::vector<std::string> texts = Texts(board);
  for (int cell : volcanoes) texts[size_t(cell)] = feature;
  Cents lines = spin.Win(), credit = 0, respins = 0, jackpot = 0,
        before = deal.free ? Cents(deal.kept["runningTotal"].Int()) : 0;

  if (!row.empty()) {
    std::vector<int> moved = Together(row);
    Board together;
    for (size_t i = 0; i < row.size(); ++i) {
      together[moved[i]] = board[row[i]];
      // Only reported: the respins already pay these credits, so credit goes into neither bonusWin
      // nor runningTotal.
      credit += board[row[i]].jackpot < 0 ? board[row[i]].Worth(deal) : 0;
    }
    Json trigger = Trigger(deal, row);
    if (moved != row) trigger.Set("pos_after_shift", moved).Set("windowmisc_after_shift", Texts(together));
    deal.output.Set("special_respins", std::move(trigger));
    respins = Respin(deal, std::move(together), before + lines, false);
  }
  if (erupts) {
    if (deal.free) spin.freeSpins = int(deal.data["spins"]["more"].Int());
    else if (const Json& counts = deal.data["spins"][feature]; counts.Size() > 0)
      spin.freeSpins = DrawNumber(deal.dice, counts);
    else if (feature.ends_with("JP Game")) jackpot = Lift(deal, feature.starts_with("Super"));
    else {
      // What is left begins respins from three eggs in the middle of a random row: row 2 gives
      // cells 11, 12 and 13. This sets respins and its outputs anew, so the redraw above must keep
      // it from following a row's own respins.
      Board first;
      std::vector<int> window(cells, moss);
      for (int i = 0, from = width * deal.dice.Next(rows) + 1; i < 3; ++i) {
        first[from + i] = Lay(deal);
        window[size_t(from + i)] = egg;
      }
      deal.output.Set("pre_respins_window", window)
          .Set("pre_respins_windowmisc", Texts(first))
          .Set("special_respins", Trigger(deal, CellsOf(window, egg)));
      respins = Respin(deal, std::move(first), before + lines, feature.starts_with("Super"));
    }
    deal.output.Set("special", Json::Object({{"symb", volcano},
                                             {"deg", volcanoes.size()},
                                             {"pos", volcanoes},
                                             {"bonus_mode", feature},
                                             {"fs_triggered", spin.freeSpins}}));
    // Mode reads this in the free spins that follow, for the strips as well as for Place.
    if (!deal.free) deal.kept.Set("mode", feature);
  }
  spin.bonusWin += respins + jackpot;
  deal.kept.Set("runningTotal", before + lines + respins + jackpot);
  deal.output.Set("windowmisc", texts)
      .Set("spin_line_win", MoneyText(lines))
      .Set("credit_win", MoneyText(credit))
      .Set("cumul_win", MoneyText(before + lines + credit))
      .Set("spin_win", MoneyText(spin.Win()));
}

const bool dealt = Dealer::Add("selvarin", {.strips = Mode, .window = Place, .wins = Pay});

}  // namespace
}  // namespace standin
