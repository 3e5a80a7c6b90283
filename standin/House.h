#pragma once
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "standin/Accounts.h"
#include "standin/HttpServer.h"
#include "standin/Market.h"
#include "standin/Sessions.h"

namespace standin {

long long Now();  // in milliseconds since 1970, as the casino writes every moment
std::string QueryValue(const std::string& query, std::string_view name);
// What files and features say in English, as a player reads it. Answers are translated by themselves, sockets aren't.
Json InLanguageOf(const Player& player, Json said);

// A request as code answers it.
struct Visit {
  const Call& call;
  Json body;
  Player* player;
  std::vector<std::string> stars;  // what the stars of the route met

  std::string Query(std::string_view name) const { return QueryValue(call.query, name); }
};

// What a game or feature adds to the casino, from a file of its own: standin/features/NAME.cpp, standin/games/NAME.cpp.
// What it keeps lives as long as this casino, and everything runs on the casino's thread, one thing at a time:
//
//   static const bool vip = standin::House::Open([](standin::House& house) {
//     auto levels = std::make_shared<std::map<int, int>>();
//     house.Answer("GET /api/v2/vip/*", [=](standin::Visit& visit) {
//       if (!levels->contains(visit.player->userId)) throw standin::Refusal(400, "NO_LEVEL");
//       return standin::Json::Object({{"level", (*levels)[visit.player->userId]}});
//     });
//     house.Played([=](standin::Bet& bet) { ++(*levels)[bet.player.userId]; });
//   });
//
// Answer files win over code, so that a scene or a test can say something else.
class House {
 public:
  House(Games& games, Sessions& sessions, Accounts& accounts, const Market& market)
      : games(games), sessions(sessions), accounts(accounts), market(market) {}

  void Answer(std::string route, std::function<Json(Visit&)> answer) { answers.emplace_back(route, answer); }
  // Routes and the functions of one object that answer them.
  template <class T> using Routes = std::vector<std::pair<std::string, Json (T::*)(Visit&)>>;
  template <class T> void Answer(const std::shared_ptr<T>& desk, const Routes<T>& routes) {
    for (const auto& [route, say] : routes)
      Answer(route, [desk, say](Visit& visit) { return (desk.get()->*say)(visit); });
  }
  // What lies on top of whatever else answers the route: an empty object, or an entry of the lobby's.
  void Add(std::string route, std::function<void(Visit&, Json&)> add) { additions.emplace_back(route, add); }
  // The same for the end of a round, in a game's text mode too. The star met the game.
  void Finished(const std::function<void(Visit&, Json&)>& add) {
    for (const char* route : {"POST /api/v2/*/finish", "POST /api/v2/*/finishTextGame"}) Add(route, add);
  }
  void Tile(std::string type, size_t place);  // among the lobby's, where there are as many
  // {{name}} in answer files.
  void Value(std::string name, std::function<Json(const Player&)> value) { values.emplace_back(name, value); }
  // In the "playerBalance" of every answer.
  void AddToBalance(std::function<void(const Player&, Json&)> add) { games.addsToBalance.push_back(add); }
  // Before money moves: refuses, or says that something else pays.
  void Betting(std::function<void(Bet&)> check) { games.betting.push_back(check); }
  // After a spin: adds to its answer, counts, tells sockets.
  void Played(std::function<void(Bet&)> follow) { games.played.push_back(follow); }
  // After a deposit has come in.
  void Deposited(std::function<void(Player&, Cents)> follow) { deposited.push_back(follow); }
  void Deposit(Player& player, Cents amount);
  // A web page, which browsers open without a token.
  void Page(std::string route, std::function<std::string(const Call&)> write);
  // Or any other file.
  void Serve(std::string route, std::function<Reply(const Call&)> answer) { pages.emplace_back(route, answer); }
  // A web socket that clients open with "?token=".
  void Socket(std::string path, std::function<Ear(Player&)> listen) { sockets.emplace_back(path, listen); }
  // Something that happens by itself, such as an opponent's spin.
  std::function<void(std::chrono::milliseconds, std::function<void()>)> Later;
  std::function<void(const std::string&)> Log = [](const std::string&) {};  // for whoever plays

  void Revalue(int worth);  // bets of so many times the size, for another currency

  static bool Open(std::function<void(House&)> add);
  void Furnish();  // with all of them

  Games& games;
  Sessions& sessions;
  Accounts& accounts;
  std::string home;  // where it listens: "http://127.0.0.1:8080"
  std::string Picture(const std::string& name) const { return home + "/pictures/" + name + ".png"; }
  std::filesystem::path content;  // what its content servers hold
  const Market& market;           // amounts of its own size: house.market.Sum(50'00)

 private:
  friend class Gateway;
  template <class T> using Named = std::vector<std::pair<std::string, std::function<T>>>;
  Named<Json(Visit&)> answers;
  Named<void(Visit&, Json&)> additions;
  Named<Json(const Player&)> values;
  Named<Reply(const Call&)> pages;
  Named<Ear(Player&)> sockets;
  std::vector<std::function<void(Player&, Cents)>> deposited;
};

}  // namespace standin
