#include "core/games/HasReels.h"

#include <map>

#include "engine/data/Assets.h"
#include "engine/data/Json.h"

namespace core {

bool HasReels(const Game& game) {
  if (game.id.empty()) return false;  // a wheel, which the casino takes for a game
  static std::map<std::string, bool> known;
  auto found = known.find(game.id);
  if (found != known.end()) return found->second;
  Json told = ReadDataFile("games/" + game.id + "/game.json").value_or(Json());
  return known[game.id] = told["grid"].IsObject();
}

}  // namespace core
