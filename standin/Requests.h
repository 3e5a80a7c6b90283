#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "standin/Games.h"
#include "standin/HttpServer.h"

namespace standin {

// The addresses that the casino has (standin/requests.json, and "requests" in each Feature.json), and what may be asked
// there.
class Requests {
 public:
  Requests(const std::filesystem::path& folder, const Games& games);

  // Whether there is such an address. A body with another key, or a value of another kind, is a Refusal.
  bool Has(const Call& call, const Json& body) const;
  // A game as clients call it: "game" is a server id, "played" what stands before "play" in a path, "lobby" what
  // follows "lobby". Empty for any other spelling.
  std::string GameOf(const std::string& kind, const std::string& word) const;

 private:
  struct Address {
    std::string method;
    std::vector<std::string> path, query;
    Json body;
  };
  std::vector<Address> all;
  std::map<std::pair<std::string, std::string>, std::string> games;
  Json shared = Json::Object();  // bodies that several have

  void Add(const Json& requests);  // as requests.json lists them
  bool Is(const std::string& pattern, const std::string& word) const;
  void Check(const Json& value, Json form, const std::string& name) const;
};

}  // namespace standin
