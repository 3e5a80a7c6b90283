#pragma once
#include <chrono>
#include <map>
#include <string>

#include "standin/Accounts.h"

namespace standin {

// Who is calling: access tokens that run out, refresh tokens, and codes sent to a phone.
class Sessions {
 public:
  Sessions(std::chrono::milliseconds life, bool rotate, uint64_t seed) : life(life), rotate(rotate), dice(~seed) {}

  Json Open(Player& player);                      // an answer with new tokens
  Json SignIn(Player& player);                    // the same for a member, who isn't told whether he is one
  Json Refresh(const std::string& refreshToken);  // throws a Refusal for an unknown token, as Find does
  Player& Find(const std::string& accessToken) const;
  void Expire() { access.clear(); }

  std::string SendCode();
  const std::string& SentCode() const { return sentCode; }
  void CheckCode(const std::string& code);  // a code serves once

  Json Write() const;  // who may come back with which token; the tokens themselves can't be read from it
  void Read(const Json& written, const Accounts& accounts);

 private:
  using Clock = std::chrono::steady_clock;
  struct Pass {
    Player* player;
    Clock::time_point end;
  };

  std::chrono::milliseconds life;
  bool rotate;
  engine::Random dice;
  std::map<std::string, Pass> access;
  std::map<std::string, Player*> refresh;  // by the token's hash
  std::string sentCode;

  std::string NewToken();
  Json Pair(Player& player, const std::string& refreshToken);
};

}  // namespace standin
