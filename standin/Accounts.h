#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "standin/Games.h"

namespace standin {

// Everybody the casino knows. A device that comes for the first time gets a demo player of its own, a phone number or
// e-mail that signs in for the first time a member. The first of each are 1001 and 2001.
class Accounts {
 public:
  explicit Accounts(Cents balance) : balance(balance) {}

  Player& Guest(const std::string& device) { return Find(guests, device, 1001, true); }
  Player& Member(const std::string& name) { return Find(members, name, 2001, false); }
  Player* WithId(int userId) const;
  void ForEach(const std::function<void(Player&)>& act) const;
  std::function<void(Player&)> Opened;  // gives a new account what it begins with

  Json Write() const;
  void Read(const Json& written);

 private:
  using People = std::vector<std::unique_ptr<Player>>;
  Player& Find(People& people, const std::string& name, int firstId, bool demo);

  Cents balance;
  People guests, members;
};

// What others see of him: until he has chosen a face, nothing but a name.
Json FaceOf(const Player& player);
Json Stranger(int userId);  // one of those who play elsewhere: for a number always the same

}  // namespace standin
