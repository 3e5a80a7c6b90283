/*
 * Deals and counts the spins of a slot from its JSON files. The constructor turns strips, win
 * lines, pay tables and awards into plain containers, and throws when the base or free strips or a
 * win line don't fit the grid. Draw fills a Spin's window by dice alone; Count then reads that
 * window and adds line or way wins and scatter awards, so a spin is to be counted once. Cells are
 * numbered row by row: the next reel is +1, the next row +reels.
 */
#include "standin/LineSlot.h"

#include "engine/data/Assets.h"

namespace standin {
namespace {

std::vector<std::vector<int>> ReadStrips(const Json& set) {
  std::vector<std::vector<int>> strips;
  for (const Json& strip : set.Items()) {
    auto& ids = strips.emplace_back();
    for (const Json& id : strip.Items()) ids.push_back(static_cast<int>(id.Int()));
  }
  return strips;
}

size_t RowOf(char letter) { return letter == 'T' ? 0 : letter == 'M' ? 1 : letter == 'B' ? 2 : size_t(letter - '0'); }

}  // namespace

Cents LineSlot::Spin::LineSum() const {
  Cents sum = 0;
  for (const LineWin& line : lines) sum += line.win;
  return sum;
}

Cents LineSlot::Spin::Win() const { return LineSum() + scatterWin + bonusWin; }

Json LineSlot::Spin::Lines() const {
  Json all = Json::List();
  for (const LineWin& one : lines)
    all.Add(Json::Object({{"symb", one.symbol}, {"line", one.line}, {"deg", one.cells}, {"win", MoneyText(one.win)}}));
  return all;
}

// A game's files are read at its first call and kept. References into a map stay good while others
// are added, so callers may hold on to the result. When the constructor throws, nothing is stored.
const LineSlot& LineSlot::Of(const std::string& game) {
  static std::map<std::string, LineSlot> all;
  if (auto known = all.find(game); known != all.end()) return known->second;
  auto file = [](const std::string& name) { return engine::ReadDataFile(name).value_or(Json()); };
  std::string folder = "games/" + game;
  return all
      .emplace(game, LineSlot(file(folder + "/game.json"), file(folder + "/strips.json"), file("slots/lines.json")))
      .first->second;
}

LineSlot::LineSlot(const Json& game, const Json& strips, const Json& tables)
    : reels(size_t(game["grid"]["reels"].Int(5))),
      rows(size_t(game["grid"]["rows"].Int(3))),
      firstLine(int(game["lines"]["first"].Int(1))),
      scatter(int(game["scatter"]["ids"][0].Int(-1))),
      placeholder(int(game["inner"]["symbol"].Int(-1))),
      innerBy(game["inner"]["by"].Text()),
      heights(reels, rows),
      byWays(game["lines"]["table"].Text() == "ways"),
      addsMultipliers(game["lines"]["multipliers"].Text() == "add"),
      baseName(game["strips"]["base"].Text("Base_default")),
      freeName(game["strips"]["free"].Text("Free_default")) {
  for (const auto& [name, set] : strips.Entries()) sets[name] = ReadStrips(set);
  // Looking up a name that isn't there makes an empty set, which the size check then refuses. Sets
  // under other names aren't checked here: Draw reads them with at(), which throws for a missing
  // name or reel.
  for (const std::string& name : {baseName, freeName})
    if (const Strips& set = sets[name];
        set.size() != reels || std::ranges::any_of(set, [](auto& s) { return s.empty(); }))
      throw std::runtime_error("strip set " + name + " needs one strip a reel");
  for (size_t reel = 0; reel < std::min(reels, game["reelsSizes"].Size()); ++reel)
    heights[reel] = size_t(game["reelsSizes"][reel].Int());
  for (const Json& id : game["wilds"].Items()) wilds.insert(int(id.Int()));
  for (const Json& id : game["inner"]["of"].Items()) inner.push_back(int(id.Int()));
  const Json& own = game["lines"]["rows"];
  for (const Json& line : (own.IsNull() ? tables[game["lines"]["table"].Text()] : own).Items()) {
    auto& cells = lines.emplace_back();
    // The size before the push is the reel, so on five reels TMBMT becomes the cells 0, 6, 12, 8
    // and 4.
    for (char row : line.Text()) cells.push_back(RowOf(row) * reels + cells.size());
    if (cells.size() != reels) throw std::runtime_error("a win line needs one row a reel");
  }
  fromLeft = lines.size();
  for (size_t i = 0; i < fromLeft && game["lines"]["bothWays"].Bool(); ++i)
    lines.emplace_back(lines[i].rbegin(), lines[i].rend());
  // Pays are written in bets and kept in hundredths: 2.5 becomes 250. The place in the list is the
  // count, so a count that pays nothing still needs its 0.
  auto readPays = [](const Json& tables, std::map<int, Pays>& to) {
    for (const auto& [symbol, table] : tables.Entries())
      for (const Json& pay : table.Items()) to[std::stoi(symbol)].push_back(ReadCents(pay));
  };
  readPays(game["pays"], pays);
  readPays(game["paysApart"], paysApart);
  for (const auto& [count, spins] : game["scatter"]["spins"].Entries()) awards[std::stoul(count)] = int(spins.Int());
}

// A count beyond the table pays nothing. The division comes last and drops fractions: 25
// hundredths of a 50 cent bet are 1250 / 100 = 12 cents.
Cents LineSlot::Pay(const Pays& table, size_t count, Cents bet) {
  return count == 0 || count > table.size() ? 0 : table[count - 1] * bet / 100;
}

LineSlot::Spin LineSlot::Draw(engine::Random& dice, const std::string& name) const {
  Spin spin;
  spin.strips = name;
  spin.window.resize(reels * rows, -1);
  const Strips& set = sets.at(name);
  for (size_t reel = 0; reel < reels; ++reel) {
    const auto& strip = set.at(reel);
    // The stop is the top row and the strip is a ring: on 30 symbols, stop 29 shows 29, 0 and 1.
    // Cells below a shorter reel keep their -1.
    size_t stop = size_t(dice.Next(int(strip.size())));
    for (size_t row = 0; row < heights[reel]; ++row)
      spin.window[row * reels + reel] = strip[(stop + row) % strip.size()];
  }
  if (!inner.empty()) Uncover(spin, dice);
  return spin;
}

// One symbol for all reels, one for each ("by": "reel"), or two of which each reel has one ("pair").
void LineSlot::Uncover(Spin& spin, engine::Random& dice) const {
  auto draw = [&] { return dice.Pick(inner); };
  bool isPair = innerBy == "pair", isOwn = innerBy == "reel";
  int main = spin.inner = draw(), other = isPair ? draw() : main;
  std::vector<int> config;
  for (size_t reel = 0; reel < reels; ++reel) {
    // 1 takes the main symbol, 0 the other: with 4 and 7, a config of 1 0 1 1 0 gives the reels 4
    // 7 4 4 7. Outside of pairs it is 1 throughout and costs no dice.
    config.push_back(isPair ? dice.Next(2) : 1);
    spin.inners.push_back(isOwn ? draw() : config.back() ? main : other);
    for (size_t cell = reel; cell < spin.window.size(); cell += reels)
      if (spin.window[cell] == placeholder) spin.window[cell] = spin.inners.back();
  }
  if (isOwn) spin.told.Set("inners", spin.inners);
  else if (isPair) spin.told.Set("main_inner", main).Set("alt_inner", other).Set("inner_config", config);
  else spin.told.Set("inner", main);
}

void LineSlot::Count(Spin& spin, Cents bet) const {
  if (byWays) PayWays(spin, bet);
  else PayLines(spin, bet);
  PayScatters(spin, bet);
}

// A line pays its longest run from where it begins. Wilds stand for the first other symbol, and pay as themselves when
// that is worth more.
void LineSlot::PayLines(Spin& spin, Cents bet) const {
  for (size_t i = 0; i < lines.size(); ++i) {
    auto at = [&](size_t reel) { return spin.window[lines[i][reel]]; };
    auto run = [&](int symbol) {
      size_t count = 0;
      while (count < reels && (at(count) == symbol || (wilds.contains(at(count)) && symbol != scatter))) ++count;
      return count;
    };
    Spin::LineWin best{0, int(i) + firstLine, 0, 0};
    // Tries each leading wild and then the first symbol behind them. W W A A B is tried as two W
    // and as four A; the greater win stays, on a tie the earlier one. A symbol that isn't wild
    // ends the search, as a later one couldn't run back to the start through it.
    for (size_t reel = 0; reel < reels; ++reel) {
      int symbol = at(reel);
      auto table = pays.find(symbol);
      size_t count = run(symbol);
      Cents win = symbol == scatter || table == pays.end() || count <= reel ? 0 : Pay(table->second, count, bet);
      if (win > best.win) best = {symbol, best.line, int(count), win};
      if (!wilds.contains(symbol)) break;
    }
    if (best.win <= 0 || (i >= fromLeft && best.cells == int(reels))) continue;  // a whole line pays once
    best.places.assign(lines[i].begin(), lines[i].begin() + best.cells);
    spin.lines.push_back(std::move(best));
  }
}

// Each way is a win of its own. One of wilds alone counts for the first symbol that pays.
void LineSlot::PayWays(Spin& spin, Cents bet) const {
  const std::vector<int>& window = spin.counted.empty() ? spin.window : spin.counted;
  for (const auto& [symbol, table] : pays) {
    if (symbol == scatter) continue;
    auto isWild = [&](int cell) { return wilds.contains(window[size_t(cell)]) && symbol != window[size_t(cell)]; };
    // One empty way to begin with, so that the first reel has something to extend. Two fitting
    // cells on the first reel, one on the second and two on the third make 2 * 1 * 2 = 4 ways. If
    // the first reel has none, the empty way stays, and Pay gives 0 for its length.
    std::vector<std::vector<int>> ways = {{}};
    for (size_t reel = 0; reel < reels; ++reel) {
      std::vector<std::vector<int>> longer;
      for (size_t cell = reel; cell < window.size(); cell += reels)
        if (window[cell] == symbol || isWild(int(cell)))
          for (const auto& way : ways) {
            longer.push_back(way);
            longer.back().push_back(int(cell));
          }
      if (longer.empty()) break;
      ways = std::move(longer);
    }
    size_t length = ways.front().size();
    Cents pay = Pay(table, length, bet);
    for (const auto& way : ways) {
      // A way of wilds alone turns up under each symbol that they stand for, and would pay many
      // times over. Only the first key of pays may take it.
      if (pay <= 0 || (symbol != pays.begin()->first && std::ranges::all_of(way, isWild))) continue;
      // Cells of 2 and 3 give 6 as a product or 5 as a sum. Without multipliers the sum is 0,
      // which is why it is raised to 1 below.
      int product = 1, sum = 0;
      for (int cell : way)
        if (auto times = spin.times.find(cell); times != spin.times.end()) {
          product *= times->second;
          sum += times->second;
        }
      spin.lines.push_back({symbol, int(spin.lines.size()) + firstLine, int(length),
                            pay * (addsMultipliers ? std::max(1, sum) : product), way});
    }
  }
}

// A game without scatters has -1 here, which is also what the blank cells of shorter reels hold,
// so the window isn't searched then. Free spins need the exact count: with awards for 3 and 4,
// five scatters give none.
void LineSlot::PayScatters(Spin& spin, Cents bet) const {
  std::vector<int> cells = scatter >= 0 ? CellsOf(spin.window, scatter) : std::vector<int>();
  auto award = awards.find(cells.size());
  auto table = pays.find(scatter);
  spin.freeSpins = award == awards.end() ? 0 : award->second;
  spin.scatterWin = table == pays.end() ? 0 : Pay(table->second, cells.size(), bet);
  if (spin.freeSpins > 0 || spin.scatterWin > 0) spin.scatters = std::move(cells);
}

Json LineSlot::PayTable(Cents bet) const {
  Json all = Json::Object();
  for (const auto* tables : {&pays, &paysApart})
    for (const auto& [symbol, table] : *tables) {
      Json wins = Json::List();
      for (size_t count = 1; count <= table.size(); ++count) wins.Add(MoneyNumber(Pay(table, count, bet)));
      all.Set(std::to_string(symbol), std::move(wins));
    }
  return all;
}

// Unlike in Pay, a count beyond the table gets its last entry: 7 of a symbol with three entries
// pay as 3. A symbol without a table throws.
Cents LineSlot::PayApart(int symbol, size_t count, Cents bet) const {
  const Pays& table = paysApart.at(symbol);
  return Pay(table, std::min(count, table.size()), bet);
}

std::vector<int> CellsOf(const std::vector<int>& window, int symbol) {
  std::vector<int> cells;
  for (size_t cell = 0; cell < window.size(); ++cell)
    if (window[cell] == symbol) cells.push_back(int(cell));
  return cells;
}

std::vector<int> CellsOf(const Json& window, int symbol) { return CellsOf(NumbersOf(window), symbol); }

std::vector<int> NumbersOf(const Json& list) {
  std::vector<int> numbers;
  for (const Json& one : list.Items()) numbers.push_back(int(one.Int()));
  return numbers;
}

Json RowsOf(const std::vector<int>& window, int width) {
  Json rows = Json::List();
  // The window has to be a whole number of rows, since the loop ends only when it meets the end
  // exactly.
  for (auto row = window.begin(); row != window.end(); row += width) rows.Add(std::vector<int>(row, row + width));
  return rows;
}

}  // namespace standin
