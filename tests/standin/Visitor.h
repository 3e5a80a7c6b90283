#pragma once
#include <string>

#include "engine/net/Http.h"
#include "standin/Casino.h"

using engine::Json;

// Talks to the local casino the way any HTTP client would, with the tokens it was given.
class Visitor {
 public:
  struct Answer {
    int status = 0;  // 0: the line broke or nothing came
    std::string body;
    Json json;
    const Json& operator[](std::string_view key) const { return json[key]; }
  };

  explicit Visitor(const standin::Casino& casino) : base(casino.BaseUrl()) {}

  Answer Get(const std::string& path) { return Send("GET", path, nullptr); }
  Answer Post(const std::string& path, const std::string& body = "{}") { return Send("POST", path, &body); }
  void Enter();  // anonymous authentication
  Answer Refresh();
  void Pay(long long deposit, bool isGood = true);  // on the page that the casino opens for it

  std::string accessToken, refreshToken;
  double timeout = 30;  // seconds

 private:
  engine::Http http;
  std::string base;
  Answer Send(const char* method, const std::string& path, const std::string* body);
};
