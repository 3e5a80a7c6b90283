#pragma once
#include "standin/LineSlot.h"

namespace standin {

// What the casino answers when it says no: a status and the word the client knows.
struct Refusal : std::runtime_error {
  int status;
  Refusal(int status, const std::string& word) : std::runtime_error(word), status(status) {}
};

// A player's state in one game.
struct Play {
  bool unfinished = false, textGame = false;
  Json answer;  // the last one, for a client that comes back
  Cents bet = 0, prize = 0;
  int freeSpins = 0;  // left in the running series
  Cents series = 0;   // won since the spin that opened it
};

struct Player {
  int userId = 0;
  bool demo = true;
  Cents balance = 0;
  std::map<std::string, Play> plays;
  Json kept = Json::Object();  // what answers remember for this player
};

// The games in the assets folder and the plays on them. A game with a pay table and strips is drawn; every other one
// plays its answer files in order, round after round.
class Games {
 public:
  Games(const std::filesystem::path& folder, uint64_t seed);
  ~Games();

  // Games go by their folder's name, and by the server id and URL prefix of their game.json where these differ.
  bool Has(const std::string& id) const { return names.contains(id); }

  // Each throws a Refusal for what the real casino would refuse.
  Json Start(const std::string& id, Player& player, const Json& body, bool textGame = false);
  Json Recover(const std::string& id, Player& player) const;
  Json Finish(const std::string& id, Player& player);

  // The next plays give the answers of answers/NAME.json, one after the other.
  void Force(const std::string& id, const std::string& name);
  void ForceAnswer(const std::string& id, Json answer);

  const LineSlot* Slot(const std::string& id) const;  // nothing for a game that plays answer files

  Json LobbyRecord(const std::string& id, const Player& player) const;  // the game's own page: bets and pay tables
  Json LobbyList(const Player& player) const;  // also games that are only announced: those are closed
  Json Tiles() const;

 private:
  struct Game;
  std::vector<std::unique_ptr<Game>> games;
  std::map<std::string, Game*> names;
  std::vector<std::string> announced;  // they have pictures, and nothing to play yet
  engine::Random dice;

  Game& Find(const std::string& id) const;
  void Load(const std::filesystem::path& folder, const Json& tables);
  Json Draw(const Game& game, Play& play);
};

}  // namespace standin
