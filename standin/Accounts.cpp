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

}  // namespace standin
