#pragma once
#include "engine/base/Home.h"
#include "engine/data/Assets.h"
#include "standin/Fault.h"
#include "standin/HttpServer.h"

namespace standin {

using engine::Json;

struct Options {
  bool demo = true;  // false: the player is signed in from the start
  std::string balance = "1000.00";
  std::chrono::milliseconds tokenLife = std::chrono::minutes(2);
  bool rotateTokens = false;  // a refresh token serves once
  uint64_t seed = 1;
  std::string scene;  // answers/scenes/NAME.json: what this player finds
  int port = 0;       // 0: any free one
  std::filesystem::path answers = engine::ProjectHome() / "standin/answers";
  std::filesystem::path games = engine::AssetRoot() / "games";
  std::function<void(const std::string&)> log;  // one line a request
};

// A small casino on this machine: speaks HTTP like the real gateway, keeps its state in memory, draws line slots and
// plays answer files. Every operation may be called from any thread.
class Casino {
 public:
  explicit Casino(Options options = {});
  ~Casino();  // hangs up on everybody

  std::string BaseUrl() const;  // http://127.0.0.1:PORT
  int Port() const;

  void Break(Fault fault);                                         // the next requests of a route go wrong
  void Heal();                                                     // forgets what was to go wrong
  void Force(const std::string& game, const std::string& answer);  // the next plays come from answers/NAME.json
  void ForceAnswer(const std::string& game, Json answer);          // or from here
  void Answer(const std::string& route, Json answer);              // as a line in an answer file would
  void ExpireTokens();                                             // the next request is told SESSION_EXPIRED

  std::string Balance() const;                             // "1000.00"
  std::vector<Call> Seen(const std::string& route) const;  // what arrived, oldest first
  // Waits until that many have arrived; false when they don't.
  bool Await(const std::string& route, size_t count = 1,
             std::chrono::milliseconds atMost = std::chrono::seconds(10)) const;

 private:
  struct House;
  std::unique_ptr<House> house;
};

}  // namespace standin
