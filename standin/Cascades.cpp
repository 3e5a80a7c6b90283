/*
 * Plays boards on which winning symbols vanish and others fall into their place. Of reads a game
 * once, Label gives a dealt window its multipliers, and Play repeats Wins, removal and refill
 * until nothing wins. A window is a flat list, row by row from the top: cell = reel + row * reels.
 * The rules don't change after construction; chance comes from the dice passed in, so the order of
 * the draws is part of the result.
 */
#include "standin/Cascades.h"

#include "engine/data/Assets.h"

namespace standin {

const Cascades& Cascades::Of(const std::string& game) {
  static std::map<std::string, Cascades> all;
  auto read = [&](const char* file) { return engine::ReadDataFile("games/" + game + "/" + file).value_or(Json()); };
  auto known = all.find(game);
  // References into a std::map stay valid when other games are added, so callers may keep theirs.
  // The files are read just when the game isn't known yet.
  return known != all.end() ? known->second
                            : all.emplace(game, Cascades(read("game.json"), read("strips.json"))).first->second;
}

// The key "cluster" both gives the size needed and switches to neighbours; without it "anywhere"
// counts, or 8.
Cascades::Cascades(const Json& game, const Json& strips)
    : reels(int(game["grid"]["reels"].Int(6))),
      rows(int(game["grid"]["rows"].Int(5))),
      need(int(game["cascades"]["cluster"].Int(game["cascades"]["anywhere"].Int(8)))),
      isCluster(game["cascades"].Has("cluster")) {
  for (const Json& id : game["wilds"].Items()) wilds.insert(int(id.Int()));
  for (const Json& id : game["scatter"]["ids"].Items()) apart.insert(int(id.Int()));
  const Json multipliers = game["cascades"]["multipliers"];
  for (const Json& id : multipliers["on"].Items()) {
    labelled.insert(int(id.Int()));
    apart.insert(int(id.Int()));
  }
  chance = multipliers["chance"].Double();
  freeChance = multipliers["freeChance"].Double(chance);
  // Stores running sums: the weights 5, 3 and 2 for the values 2, 3 and 5 become 5, 8 and 10.
  for (int sum = 0; const auto& [value, weight] : multipliers["values"].Entries())
    values.emplace_back(std::stoi(value), sum += int(weight.Int()));
  // Needs the complete set of symbols set apart, so it must come after the scatters and
  // multipliers above. A symbol without prices gets no table, so Wins never meets an empty one.
  for (const auto& [symbol, table] : game["pays"].Entries())
    for (const Json& pay : table.Items())
      if (!apart.contains(std::stoi(symbol))) pays[std::stoi(symbol)].push_back(ReadCents(pay));
  auto fill = [&](const char* which, const char* usual, auto& into) {
    for (const Json& strip : strips[game["strips"][which].Text(usual)].Items()) {
      auto& ids = into.emplace_back();
      for (const Json& id : strip.Items()) ids.push_back(int(id.Int()));
    }
  };
  fill("base", "Base_default", base);
  fill("free", "Free_default", free);
}

Json Cascades::Board::Texts(const std::string& kind) const {
  Json texts = Json::List();
  // A cell without a multiplier gets an empty text, so that positions still match the board.
  for (int one : multipliers) texts.Add(one > 0 ? kind + std::to_string(one) : "");
  return texts;
}

int Cascades::Multiplier(engine::Random& dice, int symbol, bool isFree) const {
  if (values.empty()) return 0;
  bool has = labelled.empty() ? !apart.contains(symbol) && dice.NextDouble() < (isFree ? freeChance : chance)
                              : labelled.contains(symbol);
  if (!has) return 0;
  int drawn = dice.Next(values.back().second);
  // Takes the first sum above the draw: with sums 5, 8 and 10, a draw of 4 gives the first value,
  // 5 the second and 8 the third. The draw must stay below the last sum.
  return std::ranges::upper_bound(values, drawn, {}, &std::pair<int, int>::second)->first;
}

Cascades::Board Cascades::Label(engine::Random& dice, std::vector<int> window, bool isFree) const {
  Board board{std::move(window), {}};
  for (int symbol : board.symbols) board.multipliers.push_back(Multiplier(dice, symbol, isFree));
  return board;
}

// ---- what wins

void Cascades::Gather(const std::vector<int>& window, int symbol, int cell, std::set<int>& group) const {
  // A cell already in the group ends the recursion here; without that, two neighbours would call
  // each other forever.
  if (int at = window[size_t(cell)]; (at != symbol && !wilds.contains(at)) || !group.insert(cell).second) return;
  int reel = cell % reels, row = cell / reels;
  // The checks for the edges keep the group from running on from the end of one row into the next.
  if (reel > 0) Gather(window, symbol, cell - 1, group);
  if (reel + 1 < reels) Gather(window, symbol, cell + 1, group);
  if (row > 0) Gather(window, symbol, cell - reels, group);
  if (row + 1 < rows) Gather(window, symbol, cell + reels, group);
}

std::vector<Cascades::Win> Cascades::Wins(const std::vector<int>& window, Cents bet) const {
  std::vector<Win> wins;
  for (const auto& [symbol, table] : pays) {
    // Begins anew for each symbol, so a wild can help several symbols to win.
    std::set<int> seen;
    for (int cell = 0; cell < int(window.size()); ++cell) {
      // A group starts from the symbol itself, so wilds alone win nothing.
      if (window[size_t(cell)] != symbol || seen.contains(cell)) continue;
      std::set<int> group;
      if (isCluster) Gather(window, symbol, cell, group);
      // Here the first cell found gathers all the others, which makes at most one win for a
      // symbol.
      for (int i = 0; !isCluster && i < int(window.size()); ++i)
        if (window[size_t(i)] == symbol || wilds.contains(window[size_t(i)])) group.insert(i);
      seen.insert(group.begin(), group.end());
      if (int(group.size()) < need) continue;
      // Prices are listed by count from one, and a group beyond the table takes the last: 14
      // symbols with 12 prices use the twelfth. A price of 50 at a bet of 200 pays 100.
      Cents win = table[std::min(group.size(), table.size()) - 1] * bet / 100;
      if (win > 0) wins.push_back({symbol, win, {group.begin(), group.end()}});
    }
  }
  return wins;
}

std::vector<Cascades::Step> Cascades::Play(engine::Random& dice, Board board, Cents bet, bool isFree) const {
  std::vector<Step> steps;
  // The limit of 30 steps ends a board that would go on winning.
  for (std::vector<Win> wins = Wins(board.symbols, bet); !wins.empty() && steps.size() < 30;
       wins = Wins(board.symbols, bet)) {
    Step step{.wins = wins, .before = board};
    // A set, since a wild shared by two wins vanishes once.
    std::set<int> gone;
    for (const Win& win : wins) {
      step.win += win.pays;
      gone.insert(win.cells.begin(), win.cells.end());
    }
    step.gone.assign(gone.begin(), gone.end());
    for (int reel = 0; reel < reels; ++reel) {
      // The lowest cell of the reel not filled yet; each put moves it up by one.
      int floor = rows - 1;
      auto put = [&](int symbol, int multiplier) {
        size_t cell = size_t(reel + floor-- * reels);
        board.symbols[cell] = symbol;
        board.multipliers[cell] = multiplier;
      };
      // Goes from the bottom up and reads the copy from before, as the board itself is being
      // overwritten. If rows 3 and 4 of five vanish, rows 2, 1 and 0 land on 4, 3 and 2, and two
      // new symbols fill 1 and 0.
      for (int row = rows - 1; row >= 0; --row)
        if (size_t cell = size_t(reel + row * reels); !gone.contains(int(cell)))
          put(step.before.symbols[cell], step.before.multipliers[cell]);
      const std::vector<int>& strip = (isFree ? free : base)[size_t(reel)];
      while (floor >= 0) {
        int symbol = dice.Pick(strip);
        // New symbols draw a multiplier of their own, while those that fell kept theirs.
        put(symbol, Multiplier(dice, symbol, isFree));
      }
    }
    step.after = board;
    steps.push_back(std::move(step));
  }
  return steps;
}

}  // namespace standin
