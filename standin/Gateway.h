#pragma once
#include "standin/Answers.h"
#include "standin/HttpServer.h"
#include "standin/Options.h"
#include "standin/Sessions.h"

namespace standin {

// What the casino's gateway answers: who is calling, then the answer files, then the games. Unknown routes get {}.
class Gateway {
 public:
  explicit Gateway(const Options& options);

  Reply Answer(const Call& call);
  void SetPort(int number) { port = number; }
  const Player& Current() const { return *current; }  // who called last

  Answers answers;
  Games games;
  Sessions sessions;

 private:
  struct Request {
    const Call& call;
    Json body;
    Player* player;
    std::vector<std::string> stars;
  };

  std::function<void(const std::string&)> log;
  int port = 0;
  Player guest{1001, true}, member{2001, false};
  bool memberIsHere;  // until the signed-in player has called, whoever authenticates is this player
  Player* current;

  void Log(const std::string& line) const {
    if (log) log(line);
  }
  Reply Say(const Call& call);
  std::optional<Reply> Picture(const Call& call) const;
  Reply FromFile(const Json& answer, Request& request);
  std::optional<Json> FromGame(const Request& request);
  Json Value(std::string_view name, const Request& request) const;
  Json Enter(const std::string& who, Request& request);
};

Reply Refuse(const Refusal& refusal);

}  // namespace standin
