#pragma once
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "core/games/Game.h"
#include "standin/LineSlot.h"

namespace standin {

// What the casino answers when it says no: a status and the word the client knows.
struct Refusal : std::runtime_error {
  int status;
  Refusal(int status, const std::string& word) : std::runtime_error(word), status(status) {}
};

void Follow(Json& value, double bets);  // amounts, which have two decimals, become those of so many bets

// A player's state in one game.
struct Play {
  bool unfinished = false, textGame = false;
  Json answer;  // the last one, for a client that comes back
  Cents bet = 0, prize = 0;
  Cents price = 0;             // of the bet: more than it where the player has bought something
  int freeSpins = 0;           // left in the running series
  Cents series = 0;            // won since the spin that opened it
  Cents opening = 0;           // by that spin itself
  std::deque<Json> prepared;   // what the next spins of the series bring
  Json kept = Json::Object();  // what the game's own code remembers until the next paid bet
};

struct Player {
  int userId = 0;
  bool demo = true;
  std::string name;  // the phone or e-mail he signed in with; of a guest his device
  Cents balance = 0;
  std::map<std::string, Play> plays;
  Json kept = Json::Object();  // what answers and features remember of him
  bool isRussian = false;      // the language that his client speaks
};

// A spin, bought bonus or instant game that somebody pays for or plays free.
struct Bet {
  Player& player;
  const std::string& game;  // its folder's name
  const Json& body;         // of the request
  Cents amount = 0;         // the bet
  Cents price = 0;          // what he pays for it; 0 when something else does
  Cents bonus = 0;          // of that, with bonus money
  Json answer;              // once played
};

// The games in the assets folder and the plays on them. A game with a pay table and strips is drawn; every other one
// plays its answer files in order, series after series.
//
// The sums of free spins hold what has won them, or begin anew, as each game has it.
//
// Amounts in answer files are what has two decimals, as "2.00"; they follow the player's bet. A drawn game deals one of
// its files now and then when its game.json says how often: "prepared": {"free-spins": 80} is every eightieth bet.
// "bought": {"2": {"price": 60, "answer": "free-spins"}} sells one for sixty bets to whoever plays with that input
// (without "answer" the game's own code deals it), "input": 1 is what other spins must say. "reskinOf": "yorvalin":
// another dress of it.
class Games {
 public:
  // One of them, if it has a folder.
  Games(const std::filesystem::path& folder, uint64_t seed, const std::string& only = {});
  ~Games();

  // Games go by their folder's name, and by the name, server id and URL prefix of their game.json where these differ.
  bool Has(const std::string& id) const { return names.contains(id); }

  // Each throws a Refusal for what the real casino would refuse.
  Json Start(const std::string& id, Player& player, const Json& body, bool textGame = false);
  Json Recover(const std::string& id, Player& player) const;
  Json Finish(const std::string& id, Player& player);

  // The next plays give the answers of answers/NAME.json, one after the other.
  void Force(const std::string& id, const std::string& name);
  void ForceAnswer(const std::string& id, Json answer);
  void Forget(const std::string& id);  // those that haven't come yet

  // What a long run of rounds gives back, to balance strips and pay table by.
  struct Figures {
    double returned = 0, returnedFree = 0;  // of every coin staked; the part that free spins gave
    double hits = 0;                        // rounds of the base game that win something
    double series = 0;                      // rounds that open free spins
    double best = 0;                        // the largest win of a round with its series, in bets
  };
  Figures Measure(const std::string& id, int rounds);
  // A round as an answer file holds it, with all its free spins: the first whose beginning holds this text. Empty: none
  // did.
  std::vector<Json> Record(const std::string& id, const std::string& text, int rounds);

  Json LobbyRecord(const std::string& id, const Player& player) const;  // the game's own page: bets and pay tables
  Json LobbyList(const Player& player) const;  // also games that are only announced: those are closed
  Json Tiles() const;
  std::vector<std::string> Newcomers() const;  // that the lobby's answer file doesn't name yet
  Json Balance(const Player& player) const;    // "playerBalance", with what features add to it

 private:
  friend class House;
  struct Game;
  std::vector<std::unique_ptr<Game>> games;
  std::map<std::string, Game*> names;
  std::map<std::string, std::string> dresses;  // and the games that they are
  std::vector<std::string> announced;          // they have pictures, and nothing to play yet
  engine::Random dice;

  Game& Find(const std::string& id) const;
  void Load(const std::filesystem::path& folder, const Json& tables);
  // What the next spin brings: a forced answer, one of a prepared series, or a drawn one.
  Json Next(Game& game, Play& play, const Json& input, bool isPaid);
  Json Bring(Game& game, Play& play, const Json& input, bool isPaid);
  Json Draw(const Game& game, Play& play, const Json& input);
  void PlayOut(Game& game, Play& play, Json& answer);

  std::vector<std::function<void(const Player&, Json&)>> addsToBalance;
  std::vector<std::function<void(Bet&)>> betting, played;
};

}  // namespace standin
