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
#include "standin/Purse.h"
#include "standin/Sessions.h"

namespace standin {

long long Now();  // this machine's time, in milliseconds since 1970, as the casino writes every moment
std::string QueryValue(const std::string& query, std::string_view name);
// What files and features say in English, as a player reads it. Answers are translated by themselves, sockets aren't.
Json InLanguageOf(const Player& player, Json said);

// A page of standin/pages with its {{values}}; one that says something small, and looks again every few seconds.
std::string ReadPage(const char* name, const std::function<Json(std::string_view name)>& values = {});
std::string WritePage(const std::string& title, const std::string& text, bool goesOn = false);

// A request as code answers it.
struct Visit {
  const Call& call;
  Json body;
  Player* player;
  std::vector<std::string> stars;  // what the stars of the route met

  std::string Query(std::string_view name) const { return QueryValue(call.query, name); }
};

// What a game or feature adds to the casino, from a file of its own: standin/features/NAME.cpp, standin/games/NAME.cpp.
// Everything runs on the casino's thread, one thing at a time. What it has to remember of a player stands in his
// `kept`: that is all that a casino which remembers finds again when it opens the next time.
//
//   static const bool garden = standin::House::Open([](standin::House& house) {
//     house.Answer("POST /api/v2/garden/sow", [&house](standin::Visit& visit) {
//       house.At(house.Now() + 60'000, *visit.player, "harvest", 3);
//       return standin::Json::Object();
//     });
//     house.Due("harvest", [&house](standin::Player& player, const standin::Json& roses) {
//       house.Give(player, {"CRYSTAL", roses.Double()});
//     });
//     house.Played([](standin::Bet& bet) { bet.player.kept.Set("bets", bet.player.kept["bets"].Int() + 1); });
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
  // Once the casino is open, and knows whom it remembers.
  void Opened(std::function<void()> act) { opened.push_back(std::move(act)); }
  // Once somebody has an account, or a new device has come.
  void Joined(std::function<void(Player&)> follow) { joined.push_back(follow); }
  void Join(Player& player) const;
  // What a member has bet: today and this month, and on how many days of it.
  struct Bets {
    Cents today = field("today"), month = field("month");
    int days = field("days");
  };
  Bets BetsOf(const Player& player) const;
  long long Today() const { return Now() / 86'400'000; }      // days since 1970
  std::function<Json(const Player&, const char* name)> Anew;  // what an account begins with, as it would be now
  // After a deposit has come in, and after a withdrawal has gone out.
  void Deposited(std::function<void(Player&, Cents)> follow) { deposited.push_back(follow); }
  void Withdrawn(std::function<void(Player&, Cents)> follow) { withdrawn.push_back(follow); }
  void Deposit(Player& player, Cents amount);
  void Withdraw(Player& player, Cents amount) const;  // the money has left his balance before

  // The casino's own time, which can be turned forward.
  long long Now() const { return doing ? doing : standin::Now() + ahead; }
  void Turn(std::chrono::milliseconds time) { ahead += time.count(); }
  // What is to happen to a player later: before the first answer after that moment, also when the casino was closed
  // meanwhile. While it happens, Now() is that moment.
  void At(long long moment, Player& player, const std::string& what, const Json& about = {}) const;
  void Due(const std::string& what, std::function<void(Player&, const Json&)> act) { dues[what] = std::move(act); }
  void CatchUp();  // does what is due

  // After somebody has signed up with a player's own code; `friends`: how many have by now.
  void Invited(std::function<void(Player& host, size_t friends)> follow) { invited.push_back(std::move(follow)); }
  void Invite(Player& host, size_t friends) const {
    for (const auto& follow : invited) follow(host, friends);
  }

  // A code that somebody signs up with: whoever knows it says what it brings.
  using Use = std::function<void(Player&)>;
  void Codes(std::function<Use(const std::string& code)> find) { codes.push_back(std::move(find)); }
  Use UseOfCode(const std::string& code) const;

  // A letter in his mailbox: "category", "title", "description" and "message";
  // "buttonText" and "target" where it leads.
  void Mail(Player& player, Json letter);

  void Give(Player& player, const Prize& prize);
  void Spend(Player& player, std::string_view kind, double count = 1) const;  // refused when there isn't enough
  void Spent(std::function<void(Player&, const Prize&)> follow) { spent.push_back(follow); }
  // `days`: a number, or "MONTH_END". It goes on where the same or a higher one ends.
  void GiveStatus(Player& player, const std::string& status, const std::string& days, const char* rule) const;
  Json StatusOf(const Player& player) const;  // as the profile tells it; null without one
  // A web page, which browsers open without a token.
  void Page(std::string route, std::function<std::string(const Call&)> write);
  // Or any other file.
  void Serve(std::string route, std::function<Reply(const Call&)> answer) { pages.emplace_back(route, answer); }
  // A web socket that clients open with "?token=".
  void Socket(std::string path, std::function<Ear(Player&)> listen) { sockets.emplace_back(path, listen); }
  // Something that happens by itself, such as an opponent's spin.
  std::function<void(std::chrono::milliseconds, std::function<void()>)> Later;
  std::function<void(const std::string&)> Log = [](const std::string&) {};
  // A message to the player's phone, in his language: "Your code is {0}".
  std::function<void(const char* text, const std::string& value)> Text = [](const char*, const std::string&) {};
  std::string SendCode();

  void Revalue(int worth);  // bets of so many times the size, for another currency

  static bool Open(std::function<void(House&)> add);
  void Furnish();  // with all of them

  engine::Random dice{1};
  Json kept = Json::Object();  // what the casino remembers, whoever plays
  long long NextId();          // of a payment, a purchase or the like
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
  std::vector<std::function<void()>> opened;
  std::vector<std::function<void(Player&)>> joined;
  std::vector<std::function<Use(const std::string&)>> codes;
  std::vector<std::function<void(Player&, Cents)>> deposited, withdrawn;
  std::vector<std::function<void(Player&, size_t)>> invited;
  std::vector<std::function<void(Player&, const Prize&)>> spent;
  std::map<std::string, std::function<void(Player&, const Json&)>> dues;
  long long ahead = 0, doing = 0;  // of this machine's time; the moment of what is being done
};

}  // namespace standin
