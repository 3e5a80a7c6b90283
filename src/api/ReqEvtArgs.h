#pragma once
#include "engine/data/Json.h"

namespace api {

// The answer to a request. `parsedContent` is an object as soon as anything came; `content` stays as it came.
struct ReqEvtArgs {
  std::string route;   // the name of what was asked
  int statusCode = 0;  // 0: no answer arrived
  std::string content;
  Json parsedContent;

  bool isReadable = true;  // false: there is a text, but not one that the casino writes

  explicit ReqEvtArgs(std::string_view route = {}, int code = 0) : route(route), statusCode(code) {}
  ReqEvtArgs(std::string_view route, int code, std::string content);

  bool IsSuccessResponse() const { return statusCode >= 200 && statusCode <= 299 && isReadable; }
  bool IsLost() const { return statusCode == 0; }  // nobody knows whether the casino did what was asked
  std::string ToString() const;                    // for logs: secrets are stars
};

}  // namespace api
