#pragma once
// How the builders of this folder say what they ask. Nobody else includes it.
#include "api/RequestInfo.h"
#include "api/RequestsSubDomains.h"

namespace api {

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
std::string PathTo(Key key, Steps steps);

inline Request Make(TypeRequest type, Key key, const std::string& token, const AnswerHandler& callback = {},
                    const Json& body = {}) {
  return std::make_shared<RequestInfo>(type, key, token, callback, body);
}
inline Request Make(TypeRequest type, Key key, Steps steps, const std::string& token,
                    const AnswerHandler& callback = {}, const Json& body = {}) {
  return std::make_shared<RequestInfo>(type, key, PathTo(key, steps), token, callback, body);
}
// These are answered under no key: the answer is the callback's alone.
inline Request MakeUrl(TypeRequest type, const std::string& url, const std::string& token,
                       const AnswerHandler& callback = {}, const Json& body = {}) {
  return std::make_shared<RequestInfo>(type, Key::None, url, token, callback, body);
}
inline Request MakePart(TypeRequest type, Key key, Steps steps, const std::string& token,
                        const AnswerHandler& callback = {}, const Json& body = {}) {
  return MakeUrl(type, PathTo(key, steps), token, callback, body);
}

}  // namespace api
