/*
 * Holds the players in two lists, opens accounts on demand and carries them all to JSON and back.
 * Guest and Member both end in Find, which gives back a known player or makes a new one and tells
 * Opened. The players sit behind unique_ptr, so a Player& stays good while its list grows, until
 * Read empties both lists. Write and Read must agree on their keys. The last two functions make up
 * the profile that others see.
 */
#include "standin/Accounts.h"

namespace standin {

Player* Accounts::WithId(int userId) const {
  for (const People* people : {&guests, &members})
    for (const auto& player : *people)
      if (player->userId == userId) return player.get();
  return nullptr;
}

void Accounts::ForEach(const std::function<void(Player&)>& act) const {
  for (const People* people : {&guests, &members})
    for (const auto& player : *people) act(*player);
}

// Who has no name yet takes the first that is given: a guest whose device hasn't called.
Player& Accounts::Find(People& people, const std::string& name, int firstId, bool demo) {
  auto named = [&](const std::string& wanted) {
    return std::ranges::find_if(people, [&](const auto& player) { return player->name == wanted; });
  };
  // An empty name means the first account of the list, whatever it is called. In an empty list
  // begin() is end(), so that case opens a new account.
  auto known = name.empty() ? people.begin() : named(name);
  // An unknown name takes over a nameless account before a new one is opened. Guest("") on an
  // empty list opens 1001 without a name, Guest("a") then gets 1001 and names it, and Guest("b")
  // opens 1002.
  if (known == people.end()) known = named("");
  const bool isNew = known == people.end();
  // The place is end() here, so the newcomer goes last, and the number counts those before: with
  // two members the next is 2001 + 2 = 2003. The result of insert replaces the iterator, which the
  // growing vector may have made invalid.
  if (isNew)
    known = people.insert(known, std::make_unique<Player>(
                                     Player{.userId = firstId + int(people.size()), .demo = demo, .balance = balance}));
  Player& player = **known;
  if (player.name.empty()) player.name = name;
  // Comes after the naming, so the callback sees the finished account.
  if (isNew && Opened) Opened(player);
  return player;
}

// Both lists go into one, guests first; "demo" is what lets Read part them again.
Json Accounts::Write() const {
  Json all = Json::List();
  ForEach([&](const Player& player) {
    Json plays = Json::Object();
    for (const auto& [game, play] : player.plays)
      plays.Set(game, Json::Object({{"unfinished", play.unfinished},
                                    {"textGame", play.textGame},
                                    {"answer", play.answer},
                                    {"bet", play.bet},
                                    {"prize", play.prize},
                                    {"price", play.price},
                                    {"freeSpins", play.freeSpins},
                                    {"series", play.series},
                                    {"opening", play.opening},
                                    {"prepared", Json::Array(play.prepared.begin(), play.prepared.end())},
                                    {"kept", play.kept}}));
    all.Add(Json::Object({{"userId", player.userId},
                          {"demo", player.demo},
                          {"name", player.name},
                          {"balance", player.balance},
                          {"isRussian", player.isRussian},
                          {"plays", plays},
                          {"kept", player.kept}}));
  });
  return all;
}

// Replaces everybody, so references handed out earlier dangle afterwards. The order within each
// list survives, which Find needs for its empty name. Opened isn't called: these accounts bring
// their balance and kept values along.
void Accounts::Read(const Json& written) {
  guests.clear();
  members.clear();
  for (const Json& one : written.Items()) {
    auto player = std::make_unique<Player>(Player{.userId = int(one["userId"].Int()),
                                                  .demo = one["demo"].Bool(),
                                                  .name = one["name"].Text(),
                                                  .balance = one["balance"].Int(),
                                                  .kept = one["kept"],
                                                  .isRussian = one["isRussian"].Bool()});
    for (const auto& [game, play] : one["plays"].Entries()) {
      const auto& prepared = play["prepared"].Items();
      player->plays[game] = {.unfinished = play["unfinished"].Bool(),
                             .textGame = play["textGame"].Bool(),
                             .answer = play["answer"],
                             .bet = play["bet"].Int(),
                             .prize = play["prize"].Int(),
                             .price = play["price"].Int(),
                             .freeSpins = int(play["freeSpins"].Int()),
                             .series = play["series"].Int(),
                             .opening = play["opening"].Int(),
                             .prepared = {prepared.begin(), prepared.end()},
                             .kept = play["kept"]};
    }
    (player->demo ? guests : members).push_back(std::move(player));
  }
}

Json FaceOf(const Player& player) {
  // A chosen face is returned as it was kept; the number is filled in just for the default one.
  if (const Json& face = player.kept["face"]; !face.IsNull()) return face;
  return Json::Object({{"user_id", player.userId}, {"first_name", "Brave"}, {"second_name", "Lion"}, {"sex", "MALE"}});
}

Json Stranger(int userId) {
  constexpr const char* names[][2] = {{"Brave", "Otter"}, {"Silent", "Comet"}, {"Lucky", "Fox"},    {"Golden", "Owl"},
                                      {"Merry", "Whale"}, {"Swift", "Hare"},   {"Sleepy", "Cactus"}};
  // Everything below follows from this number, so nothing has to be remembered about a stranger.
  // It is an index too, so userId must be at least 1.
  int n = userId - 1;
  Json avatar = Json::Object({{"body", n % 6}, {"head", n % 5}, {"eyes", n % 6}, {"mouth", n % 4}, {"hair", n % 8}});
  // The second name moves on by one more after every seven numbers, so the first 49 strangers all
  // have different names. For userId 9, n is 8: first name 8 % 7 = 1, "Silent", second (1 + 8) % 7
  // = 2, "Fox".
  return Json::Object({{"user_id", userId},
                       {"first_name", names[n % 7][0]},
                       {"second_name", names[(n / 7 + n) % 7][1]},
                       {"sex", n % 2 ? "MALE" : "FEMALE"},
                       {"avatar", avatar}});
}

}  // namespace standin
