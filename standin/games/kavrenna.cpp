// Kavrenna: three or more of a kind in a line vanish, the strings close up, keys open two locks, and a wheel turns.
#include <array>

#include "engine/data/Assets.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int width = 5, height = 4, cells = 20, wild = 6, key = 7;
// Each string winds through ten cells, and together they cover all 20 once. The order matters:
// Slide pushes what is left towards the first cell of a string and fills up from its last.
constexpr std::array<std::array<int, 10>, 2> strings = {
    {{12, 13, 8, 3, 2, 1, 0, 5, 10, 15}, {7, 6, 11, 16, 17, 18, 19, 14, 9, 4}}};

struct Match {
  int symbol;
  Cents win;
  std::vector<int> places;
};

// Runs across and down; a wild belongs to each run that it touches.
std::vector<Match> Matches(const std::vector<int>& window, const Json& pays, Cents bet) {
  std::vector<Match> found;
  // One walk serves both ways: a row has steps of 1, a reel steps of width.
  auto walk = [&](int from, int step, int count) {
    for (int at = 0; at < count;) {
      // The run has no symbol of its own until one that is not wild comes, so wilds alone pay
      // nothing. Keys break a run.
      int symbol = wild, end = at;
      for (; end < count; ++end) {
        int one = window[size_t(from + end * step)];
        if (one == key || (one != wild && symbol != wild && one != symbol)) break;
        if (one != wild) symbol = one;
      }
      if (end - at >= 3 && symbol != wild) {
        Match match{symbol, ReadCents(pays[std::to_string(symbol)][size_t(end - at - 1)]) * bet / 100, {}};
        for (int i = at; i < end; ++i) match.places.push_back(from + i * step);
        found.push_back(std::move(match));
      }
      // The wilds that end this run may also begin the next. In 1 1 6 2 2 the first run covers
      // places 0 to 2; the walk then goes back to the wild at 2 and finds a second run from there.
      int next = end;
      while (next > at + 1 && end < count && window[size_t(from + (next - 1) * step)] == wild) --next;
      // A key at the start gives a run of length zero; the step of at least one keeps the walk
      // from standing still.
      at = std::max(next, at + 1);
    }
  };
  for (int row = 0; row < height; ++row) walk(row * width, 1, width);
  for (int reel = 0; reel < width; ++reel) walk(reel, width, height);
  return found;
}

Json Paths(Json into, const std::vector<int>& window) {
  Json both[2] = {Json::List(), Json::List()};
  for (size_t path = 0; path < 2; ++path)
    for (int cell : strings[path]) both[path].Add(window[size_t(cell)]);
  return into.Set("window", window).Set("path_A", both[0]).Set("path_B", both[1]);
}

// What wins goes, and takes the neighbours of wilds along; the rest closes up, others come from outside.
std::vector<int> Slide(Deal& deal, const std::vector<int>& window, std::set<int> gone, const std::set<int>& wilds) {
  // A copy, because gone grows inside the loop. Wilds that did not win take no neighbours along,
  // and neighbours that are wilds or keys stay.
  const std::set<int> won = gone;
  for (int cell : won) {
    if (window[size_t(cell)] != wild) continue;
    for (auto [x, y] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
      int reel = cell % width + x, row = cell / width + y;
      if (reel < 0 || reel >= width || row < 0 || row >= height) continue;
      if (int next = reel + row * width; window[size_t(next)] != wild && window[size_t(next)] != key) gone.insert(next);
    }
  }
  static const Json strips = engine::ReadDataFile("games/kavrenna/strips.json").value_or(Json());
  std::vector<int> after(cells);
  for (const auto& path : strings) {
    // What stays is packed to the front of the string in its old order: if the third cell goes,
    // the fourth moves to its place. A cell in wilds stays although it is also in gone, and moves
    // on as a wild.
    size_t to = 0;
    for (int cell : path)
      if (wilds.contains(cell) || !gone.contains(cell))
        after[size_t(path[to++])] = wilds.contains(cell) ? wild : window[size_t(cell)];
    // One strip is picked for the whole string, and all its new symbols are drawn from that.
    const Json& strip = strips[deal.free ? "FG" : "BG"][size_t(deal.dice.Next(width))];
    while (to < path.size()) after[size_t(path[to++])] = DrawNumber(deal.dice, strip);
  }
  return after;
}

void Window(Deal& deal) {
  // The rounds change this copy; the spin's own window is written once, at the end.
  std::vector<int> window = deal.spin.window;
  deal.output = Paths(std::move(deal.output), window);
  Json respins = Json::List(), board = Json::Object();
  Cents sum = 0;
  std::set<int> opened;  // strings whose key has come
  // The limit ends a chain that would otherwise go on as long as something vanishes.
  for (int round = 0; round < 25; ++round) {
    Json lines = Json::List(), keys = Json::List(), added = Json::List();
    std::set<int> gone, wilds;
    for (const Match& match : Matches(window, deal.data["pays"], deal.bet)) {
      sum += match.win;
      lines.Add(Json::Object({{"symb", match.symbol},
                              {"line", 0},
                              {"deg", match.places.size()},
                              {"win", MoneyText(match.win)},
                              {"pos", match.places}}));
      gone.insert(match.places.begin(), match.places.end());
      // Four or more leave a wild at their middle, which is index 2 for four and for five.
      if (match.places.size() >= 4) wilds.insert(match.places[match.places.size() / 2]);
    }
    // Keys in the first window lie still and work from the second round on. Being in gone, a key
    // starts another round even when no line has won.
    for (size_t path = 0; round > 0 && path < 2; ++path)
      for (int cell : strings[path])
        if (window[size_t(cell)] == key) {
          keys.Add(cell);
          gone.insert(cell);
          opened.insert(int(path));
        }
    for (int cell : wilds) added.Add(cell);
    // The first round is told in the output itself, the later ones in board, which was begun at
    // the end of the round before.
    Json& into = round == 0 ? deal.output : board;
    into.Set("line_wins", lines).Set("additional_wilds", added);
    if (round > 0) {
      into.Set("scatter_wins", keys).Set("cumul_win", MoneyText(sum));
      respins.Add(board);
    }
    // Tested after the round is recorded, so the last window, in which nothing goes, is sent too.
    if (gone.empty()) break;
    window = Slide(deal, window, gone, wilds);
    board = Paths(Json::Object(), window);
  }
  deal.output.Set("respins", respins);
  Json turns = Json::List();
  int won = 0;  // free spins
  // The wheel needs a key from both strings, however many came in one of them. It turns twice one
  // time in 16.
  for (int left = opened.size() < 2 ? 0 : deal.dice.Next(16) == 0 ? 2 : 1; left > 0; --left) {
    size_t stop = DrawPlace(deal.dice, deal.data["turns"]);
    std::string prize = deal.data["wheel"]["sectors"][stop].Text();
    bool isFree = prize.starts_with("FG|");
    // The number follows "FG|" or a single character, so "FG|8" gives 8. A sector without a number
    // there would throw.
    int value = std::stoi(prize.substr(isFree ? 3 : 1));
    Cents before = sum;
    // Free spins add up, while a multiplier works on all that has been won so far, earlier turns
    // included: 100 with 2 and then 3 becomes 600.
    if (isFree) won += value;
    else sum *= value;
    turns.Add(Json::Object({{"wheel_stop", stop},
                            {"type", isFree ? "FG" : "Mult"},
                            {"value", value},
                            {"spin", MoneyText(before)},
                            {"cumul_win", MoneyText(sum)}}));
  }
  // Set even when it is 0, so that Wins does not find the count of an earlier spin.
  deal.kept.Set("won", won);
  deal.output.Set("wheel_result", turns).Set("game_mode", deal.free ? "FG" : "BG");
  // With -1 in each cell there is no symbol left that could be counted a second time.
  deal.spin.window.assign(cells, -1);  // it has been counted
  deal.spin.bonusWin = sum;
}

void Wins(Deal& deal) { deal.spin.freeSpins = int(deal.kept["won"].Int()); }

const bool dealt = Dealer::Add("kavrenna", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
