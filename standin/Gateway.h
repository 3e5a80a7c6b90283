#pragma once
#include <functional>
#include <optional>
#include <string>

#include "standin/Answers.h"
#include "standin/House.h"
#include "standin/Options.h"
#include "standin/Requests.h"

namespace standin {

// What the casino's gateway answers: who is calling, then the answer files, the code of features, then the games.
// What it knows and has nothing to say to gets {}, anything else isn't there.
class Gateway {
 public:
  explicit Gateway(const Options& options);

  void Open(const std::string& written = {});  // once its features are there
  std::string Remember() const;                // all that the next casino has to know
  Reply Answer(const Call& call);
  void SetPort(int number) {
    port = number;
    house.home = "http://" + market.host + ":" + std::to_string(port);
  }
  const Player& Current() const { return *current; }  // who called last

  Answers answers;
  const Market market;
  Games games;
  Accounts accounts;
  Sessions sessions;
  House house;

 private:
  const Requests requests;
  std::function<void(const std::string&)> log, text;
  int port = 0;
  const bool isMembers;  // the casino opened for a signed-in player: each new device is his
  bool memberIsHere;     // until the signed-in player has called, whoever authenticates is this player
  Player* current = nullptr;

  void Log(const std::string& line) const {
    if (log) log(line);
  }
  Reply Say(const Call& call);
  std::optional<Reply> Picture(const Call& call) const;
  std::optional<Reply> Socket(const Call& call);
  Reply FromFile(const Json& answer, Visit& visit);
  std::optional<Json> FromGame(const Visit& visit);
  Json Value(std::string_view name, const Visit& visit) const;
  Json Value(std::string_view name, const Player& player) const;
  Json Enter(const std::string& who, Visit& visit);
  void Welcome(Player& player) const;
};

Reply Refuse(const Refusal& refusal);

}  // namespace standin
