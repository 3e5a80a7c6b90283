#include "standin/Accounts.h"

namespace standin {

Player* Accounts::WithId(int userId) const {
  for (const People* people : {&guests, &members})
    for (const auto& player : *people)
      if (player->userId == userId) return player.get();
  return nullptr;
}

// Who has no name yet takes the first that is given: a member who was signed in from the start.
Player& Accounts::Find(People& people, const std::string& name, int firstId, bool demo) {
  auto named = [&](const std::string& wanted) {
    return std::ranges::find_if(people, [&](const auto& player) { return player->name == wanted; });
  };
  auto known = name.empty() ? people.begin() : named(name);
  if (known == people.end()) known = named("");
  if (known == people.end())
    known = people.insert(
        known, std::make_unique<Player>(
                   Player{.userId = firstId + int(people.size()), .demo = demo, .balance = balance, .kept = kept}));
  Player& player = **known;
  if (player.name.empty()) player.name = name;
  return player;
}

Json FaceOf(const Player& player) {
  if (const Json& face = player.kept["face"]; !face.IsNull()) return face;
  return Json::Object({{"user_id", player.userId}, {"first_name", "Brave"}, {"second_name", "Lion"}, {"sex", "MALE"}});
}

Json Stranger(int userId) {
  constexpr const char* names[][2] = {{"Brave", "Otter"}, {"Silent", "Comet"}, {"Lucky", "Fox"},    {"Golden", "Owl"},
                                      {"Merry", "Whale"}, {"Swift", "Hare"},   {"Sleepy", "Cactus"}};
  int n = userId - 1;
  Json avatar = Json::Object({{"body", n % 6}, {"head", n % 5}, {"eyes", n % 6}, {"mouth", n % 4}, {"hair", n % 8}});
  return Json::Object({{"user_id", userId},
                       {"first_name", names[n % 7][0]},
                       {"second_name", names[(n / 7 + n) % 7][1]},
                       {"sex", n % 2 ? "MALE" : "FEMALE"},
                       {"avatar", avatar}});
}

}  // namespace standin
