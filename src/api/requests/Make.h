#pragma once
// How the builders of this folder say what they ask.
#include "api/RequestInfo.h"
#include "api/RequestsSubDomains.h"
#include "core/names/RequestKey.h"

namespace api {

struct Builders {
  using Key = RequestKey;
  using enum TypeRequest;

  // A step of a path. What comes from outside cannot become another one.
  struct Step {
    std::string text;
    Step(std::integral auto number) : text(std::to_string(number)) {}
    Step(std::string_view word) : text(EscapeUrl(word)) {}
    Step(const std::string& word) : Step(std::string_view(word)) {}
    Step(const char* word) : Step(std::string_view(word)) {}
  };
  using Steps = std::initializer_list<Step>;

  // The key's path with its places filled, or with the steps added behind it.
  static std::string PathTo(Key key, Steps steps);

  static Request Make(TypeRequest type, Key key, const Json& body = {}) {
    return std::make_shared<RequestInfo>(type, key, body);
  }
  static Request Make(TypeRequest type, Key key, Steps steps, const Json& body = {}) {
    return std::make_shared<RequestInfo>(type, key, PathTo(key, steps), body);
  }
  // These are answered under no key: only who asked hears the answer.
  static Request MakeUrl(TypeRequest type, const std::string& url, const Json& body = {}) {
    return std::make_shared<RequestInfo>(type, Key::None, url, body);
  }
  static Request MakePart(TypeRequest type, Key key, Steps steps, const Json& body = {}) {
    return MakeUrl(type, PathTo(key, steps), body);
  }
};

}  // namespace api
