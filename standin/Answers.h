#pragma once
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
// request, every other name from the casino (balance, userId, baseUrl, port, ...) or from an earlier "$set".
// Keys with a dollar steer the answer and are not sent:
//   "$status": 400               answers with that status
//   "$next": [{...}, {...}]      one answer after the other; the last one stays
//   "$set": {"nick": "{{body.nick}}"}   keeps values for later answers
//   "$pay": "{{body.amount}}"    puts money into the player's purse; a negative sum takes it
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

  static Json Fill(const Json& pattern, const Values& values);

 private:
  struct Route {
    std::string pattern;
    Json answer;
    size_t turn = 0;
  };
  std::vector<Route> routes;
};

// Whether a pattern with stars fits a route, and what the stars met. "*" alone fits everything.
bool Fits(std::string_view pattern, std::string_view route, std::vector<std::string>* stars = nullptr);

// A JSON file with comments. A missing or broken one throws, with its name.
Json ReadJsonFile(const std::filesystem::path& file);

std::vector<std::filesystem::path> JsonFilesIn(const std::filesystem::path& folder);  // by name

}  // namespace standin
