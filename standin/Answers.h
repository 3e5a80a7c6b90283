#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/Json.h"

namespace standin {

using engine::Json;

// What the local casino says from files. A file holds routes and their answers:
//
//   { "GET /api/v2/news": {"list": []},
//     "GET /api/v2/shop/*": {"item": "{{1}}", "price": 5, "yours": "{{balance}}"} }
//
// A "*" stands for one part of a path; {{1}}, {{2}} are what the stars met. A text that is nothing but {{name}} becomes
// that value with its own kind, inside a longer text it becomes its text. {{body.key}} and {{query.key}} come from the
// request; other names are the casino's (balance, userId, demo, baseUrl, port, games, tiles, now-3600) or were kept for
// the player. A route is asked from the last file to the first, and so is what a test adds.
//
// Keys with a dollar steer an answer and are not sent. They act in this order:
//   "$next": [{...}, {...}]              one answer after the other; the last one stays
//   "$check": "{{body.code}}"            refuses whatever is not the code that was sent last
//   "$pay": "{{body.amount}}"            puts money into the player's balance, or takes it: never more than there is
//   "$set": {"nick": "{{body.nick}}"}    keeps a value for the player
//   "$add": {"cards": {"id": 5}}         adds to a kept list
//   "$drop": {"cards": {"id": "{{body.id}}"}}   takes out what has this value, or one of a list of values
//   "$toggle": {"favourites": "{{1}}"}   takes it out if it is there, else adds it
//   "$enter": "anonymous"                puts new tokens into the answer: for a newcomer, for whoever shows a refresh
//                                        token ("renewed"), or for the signed-in player ("member")
//   "$send": true                        sends a code to the player's phone: it stands in the log
//   "$status": 400                       answers with that status
//
// Some keys stand beside the routes: "$account" is what everybody keeps from the beginning, "$start" what player 2001
// has besides, whom the casino knows: his past, or what a scene is about. "$player" says who comes in, such as {"demo":
// false, "balance": 125.5}, "$config" adds values to the remote configuration, and "$market" says what another market's
// casino does its own way (standin/Market.h). Money is written {{sum 12.70}} as a number and
// {{money 12.70}} in a text, {{currency}} alone: each market has a currency and a size of its own.
class Answers {
 public:
  using Values = std::function<Json(std::string_view name)>;

  struct Found {
    const Json* answer = nullptr;
    std::vector<std::string> stars;
  };

  // Later files win over earlier ones, so a scene may change what the common files say.
  void Load(const std::filesystem::path& file);
  void LoadFolder(const std::filesystem::path& folder);  // its own files, not those of folders inside

  void Add(const std::string& route, Json answer) { routes.push_back({route, std::move(answer)}); }

  Found Find(const std::string& route);  // "GET /api/v2/news"; steps "$next" on

  const Json& Account() const { return account; }
  const Json& Start() const { return start; }
  const Json& Player() const { return player; }
  const Json& Config() const { return config; }
  const Json& Market() const { return market; }

  static Json Fill(const Json& pattern, const Values& values);
  static void Keep(const Json& answer, const Values& values, Json& kept);  // "$set", "$add", "$drop" and "$toggle"

 private:
  struct Route {
    std::string pattern;
    Json answer;
    size_t turn = 0;
  };
  std::vector<Route> routes;
  Json account = Json::Object(), start = Json::Object(), player = Json::Object(), config = Json::Object(),
       market = Json::Object();
};

// Whether a pattern with stars fits a route, and what the stars met. "*" alone fits everything.
bool Fits(std::string_view pattern, std::string_view route, std::vector<std::string>* stars = nullptr);

// A JSON file with comments. A missing or broken one throws, with its name.
Json ReadJsonFile(const std::filesystem::path& file);

std::vector<std::filesystem::path> JsonFilesIn(const std::filesystem::path& folder);  // by name

}  // namespace standin
