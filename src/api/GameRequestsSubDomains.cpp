/*
 * Holds one table from each game to its server id and addresses. It starts with the wheels, the
 * boxes and the withdrawal game, whose addresses are written out here, and `RegisterGame` adds the
 * others by one common pattern. The getters only look things up, so what they give for such a game
 * depends on its having been registered before.
 */
#include "api/GameRequestsSubDomains.h"

#include "core/names/GameName.h"

namespace api {
namespace {

struct Game {
  std::string serverId;
  // The games that are listed below have no text mode, so asking for it gives null until one is
  // registered.
  std::optional<GameUrl> urls, textMode;
};

// The lobby has a name of its own, as it can be spelled differently: "superWheel" with
// "super_wheel" gives "/api/v2/superWheel/play" and "/api/v2/lobby/super_wheel".
GameUrl Wheel(const std::string& name, const std::string& lobby) {
  std::string path = "/api/v2/" + name;
  return {path + "/play", path + "/recover", path + "/finish", path + "/confirmBonusBalance", "/api/v2/lobby/" + lobby};
}

std::unordered_map<GameName, Game>& Games() {
  static std::unordered_map<GameName, Game> games = {
      {GameName::SuperWheel, {"super_wheel", Wheel("superWheel", "super_wheel")}},
      {GameName::WheelOfFortune, {"wheel_of_fortune", Wheel("wheelOfFortune", "wheel_of_fortune")}},
      {GameName::SecretWheel, {"", Wheel("secretWheel", "secretWheel")}},
      {GameName::MysteryBox, {"", Wheel("mysteryBox", "tovarrinBox")}},
      {GameName::SuperMysteryBox, {"", Wheel("superMysteryBox", "superMysteryBox")}},
      {GameName::WithdrawalGame,
       {"withdrawal_game",
        GameUrl{"/api/v2/withdrawalGame/play", "/api/v2/withdrawalGame/recover", "/api/v2/withdrawalGame/finish"}}},
  };
  return games;
}

// The member pointer chooses between the normal and the text addresses. The result points into the
// table: adding other games doesn't move it, but registering the same game again overwrites what
// it points to.
const GameUrl* Find(GameName game, std::optional<GameUrl> Game::*urls) {
  auto found = Games().find(game);
  return found == Games().end() || !(found->second.*urls) ? nullptr : &*(found->second.*urls);
}

}  // namespace

void GameRequestsSubDomains::RegisterGame(GameName game, std::string serverId, const std::string& urlPrefix) {
  // "/brellow/" gives "/api/v2/brellow/play" and, for text mode, "/api/v2/brellow/playTextGame".
  std::string path = "/api/v2" + urlPrefix;
  Games()[game] = {std::move(serverId), GameUrl{path + "play", path + "recover", path + "finish"},
                   GameUrl{path + "playTextGame", path + "recoverTextGame", path + "finishTextGame"}};
}

const GameUrl* GameRequestsSubDomains::GetGameUrls(GameName game) { return Find(game, &Game::urls); }

const GameUrl* GameRequestsSubDomains::GetGameUrlsTextMode(GameName game) { return Find(game, &Game::textMode); }

std::string GameRequestsSubDomains::GetGameServerId(GameName game) {
  auto found = Games().find(game);
  // An entry with an empty id, such as that of MysteryBox, counts as having none, though its
  // addresses can be found.
  return found == Games().end() || found->second.serverId.empty() ? "undefined_game_id" : found->second.serverId;
}

}  // namespace api
