/*
 * Works out the win of a symbol by the number of reels it stands on, with the prices from the
 * game's own file.
 */
#include "standin/Book.h"

#include <map>
#include <set>

#include "engine/data/Assets.h"

namespace standin {

Cents WinOfCovered(const std::string& game, const std::vector<int>& window, int symbol, Cents bet) {
  static std::map<std::string, engine::Json> games;
  // The file is read on the first call for a game and kept from then on.
  auto [known, isNew] = games.try_emplace(game);
  if (isNew) known->second = engine::ReadDataFile("games/" + game + "/game.json").value_or(engine::Json());
  constexpr size_t reels = 5;
  constexpr Cents lines = 10;
  std::set<size_t> covered;
  // A set of reels, so a symbol stacked on one reel counts once.
  for (size_t cell = 0; cell < window.size(); ++cell)
    if (window[cell] == symbol) covered.insert(cell % reels);
  if (covered.empty()) return 0;
  // Rounds down for one line before multiplying: a price of 25 at a bet of 10 gives 2 a line and
  // 20 in all.
  return lines * (ReadCents(known->second["pays"][std::to_string(symbol)][covered.size() - 1]) * bet / 100);
}

}  // namespace standin
