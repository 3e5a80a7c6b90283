#pragma once
#include <string>
#include <vector>

#include "engine/data/Json.h"

namespace api {

// The answer to a request. `parsedContent` is an object as soon as anything came; `content` stays as it came.
struct ReqEvtArgs {
  std::string route;   // the name of what was asked
  int statusCode = 0;  // 0: no answer arrived
  std::string content;
  Json parsedContent;

  bool isReadable = true;  // false: there is a text, but not one that the casino writes
  bool isWord = false;     // "OK": it says that it was done, and nothing else

  explicit ReqEvtArgs(std::string_view route = {}, int code = 0) : route(route), statusCode(code) {}
  ReqEvtArgs(std::string_view route, int code, std::string content);

  bool IsSuccessResponse() const { return statusCode >= 200 && statusCode <= 299 && isReadable; }
  bool IsLost() const { return statusCode == 0; }  // the casino may or may not have done what was asked
  // The casino has done it or refused it. An answer from a busy gateway or a proxy says neither.
  bool IsDecided() const { return IsSuccessResponse() || (statusCode >= 400 && statusCode <= 499); }
  // It was done, and none of these keys says what came of it; without keys, nothing at all does.
  bool IsUntold(const std::vector<std::string_view>& keys = {}) const;

  // Whether any of these words stands among its errors: `answer.Says("MONEY_NOT_ENOUGH")`.
  template <std::convertible_to<std::string_view>... Words> bool Says(const Words&... words) const {
    std::string errors = Errors();
    return (... || (errors.find(words) != std::string::npos));
  }
  // All of a refusal. Where something came that was asked for, only what stands in the place of errors: texts for the
  // player may hold any word.
  std::string Errors() const;

  std::string ToString() const;  // for logs: secrets are stars
};

}  // namespace api
